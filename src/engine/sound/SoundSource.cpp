/*
 * Keeps the settings of a source and hands them to a voice of the mixer when it plays. Changes of
 * volume, level and looping also reach the current voice, under the guard, since the mixing thread
 * reads them.
 */
#include "engine/sound/SoundSource.h"

void SoundSource::SetSound(Sound* sound)
{
    if (_sound == sound) return;
    Stop();
    _sound = sound;
}

void SoundSource::SetVolume(float volume)
{
    _volume = volume;
    std::lock_guard lock(SoundMixer::guard);
    if (_voice) _voice->volume = volume;
}

void SoundSource::SetLevel(float level)
{
    _level = level;
    std::lock_guard lock(SoundMixer::guard);
    if (_voice) _voice->level = level;
}

void SoundSource::SetLooping(bool looping)
{
    _isLooping = looping;
    std::lock_guard lock(SoundMixer::guard);
    if (_voice) _voice->isLooping = looping;
}

void SoundSource::Play(double delay)
{
    if (!_sound) return;
    {
        std::lock_guard lock(SoundMixer::guard);
        // A voice that ran to its end is over and can't go on, so a new one is made below.
        if (_voice && !_voice->isOver) {
            _voice->isPaused = false;
            return;
        }
    }
    _voice = std::make_shared<SoundMixer::Voice>();
    _voice->volume = _volume;
    _voice->level = _level;
    _voice->speed = _speed;
    _voice->isLooping = _isLooping;
    SoundMixer::Start(*_sound, _voice, delay);
}

void SoundSource::Pause()
{
    std::lock_guard lock(SoundMixer::guard);
    if (_voice) _voice->isPaused = true;
}

void SoundSource::Stop()
{
    std::lock_guard lock(SoundMixer::guard);
    if (_voice) _voice->isStopped = true;
    // The mixer's list still holds the voice until it has faded out. Forgetting it here lets Play
    // start a new one at once.
    _voice.reset();
}

bool SoundSource::IsPlaying() const
{
    std::lock_guard lock(SoundMixer::guard);
    return _voice && _voice->IsPlaying();
}
