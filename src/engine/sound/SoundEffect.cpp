/*
 * Starts effects and steers them afterwards through a weak pointer, so once the mixer has dropped
 * the voice, Stop and SetVolume do nothing and IsPlaying is false.
 */
#include "engine/sound/SoundEffect.h"
#include <algorithm>

SoundEffect SoundEffect::Play(Sound& sound, float volume, double delay)
{
    {
        std::lock_guard lock(SoundMixer::guard);
        auto isBusy = [](const auto& voice) { return voice->isEffect && voice->IsPlaying(); };
        // Voices that are stopped but not yet removed don't count: with 24 still playing, the next
        // one gets an empty handle.
        if (std::count_if(SoundMixer::voices.begin(), SoundMixer::voices.end(), isBusy) >= Most) return {};
    }
    SoundEffect effect;
    auto voice = SoundMixer::Start(sound, volume, delay);
    voice->isEffect = true;
    effect._voice = voice;
    return effect;
}

void SoundEffect::Stop()
{
    std::lock_guard lock(SoundMixer::guard);
    if (auto voice = _voice.lock()) voice->isStopped = true;
}

void SoundEffect::SetVolume(float volume)
{
    std::lock_guard lock(SoundMixer::guard);
    if (auto voice = _voice.lock()) voice->volume = volume;
}

bool SoundEffect::IsPlaying() const
{
    std::lock_guard lock(SoundMixer::guard);
    auto voice = _voice.lock();
    return voice && voice->IsPlaying();
}
