#include "engine/sound/SoundMixer.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Library.h"
#include "engine/scene/Loop.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <cstdlib>

std::mutex SoundMixer::guard;
std::vector<std::shared_ptr<SoundMixer::Voice>> SoundMixer::voices;

namespace {
constexpr int BufferSize = 1024; // frames of samples, 21 ms
SDL_AudioDeviceID device = 0;
bool isMuted = false;
} // namespace

void SoundMixer::Init()
{
    Library::Open<Sound>("sounds");
    static bool isDone = false;
    if (isDone) return;
    isDone = true;
    auto read = [](const std::string& file) -> AssetStore::Finish {
        return [sound = std::make_shared<Sound>(file)] { return sound; };
    };
    for (const char* ending : {".ogg", ".wav", ".flac"}) AssetStore::AddReader<Sound>(ending, read);
    Loop::Join(Phase::Arrivals, [] { Step(Clock::Delta()); });
    Loop::JoinReset(Reset);
}

bool SoundMixer::Open()
{
    if (device) return true;
    SDL_AudioSpec wanted{};
    wanted.freq = Sound::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = BufferSize;
    wanted.callback = [](void*, Uint8* bytes, int size) {
        Mix(reinterpret_cast<float*>(bytes), size / int(2 * sizeof(float)));
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device) {
        Log::Warning(std::string("There is no sound: ") + SDL_GetError());
        return false;
    }
    std::atexit(Close); // the device's thread must not outlive what it reads
    SDL_PauseAudioDevice(device, 0);
    return true;
}

void SoundMixer::Close()
{
    if (!device) return;
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    device = 0;
}

void SoundMixer::SetMuted(bool muted)
{
    std::lock_guard lock(guard);
    isMuted = muted;
}

std::shared_ptr<SoundMixer::Voice> SoundMixer::Start(Sound& sound, float volume, double delay)
{
    auto voice = std::make_shared<Voice>();
    voice->sound = sound;
    voice->data = sound.Data();
    voice->volume = voice->heard = volume;
    voice->delay = std::llround(std::max(delay, 0.0) * Sound::Rate);
    std::lock_guard lock(guard);
    voices.push_back(voice);
    return voice;
}

void SoundMixer::Step(double seconds)
{
    if (device && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) Close(); // it was unplugged
    std::lock_guard lock(guard);
    for (auto& voice : voices) {
        if (!voice->data) voice->data = voice->sound ? voice->sound->Data() : std::make_shared<Sound::Samples>();
        if (!device) Skip(*voice, std::llround(seconds * Sound::Rate));
    }
    std::erase_if(voices, [](const auto& voice) { return voice->isOver; });
}

void SoundMixer::Reset()
{
    std::lock_guard lock(guard);
    for (auto& voice : voices) voice->isOver = true;
    voices.clear();
    isMuted = false;
}

void SoundMixer::Mix(float* out, int frames)
{
    std::lock_guard lock(guard);
    std::fill_n(out, frames * 2, 0.0f);
    for (auto& voice : voices) Mix(*voice, out, frames);
    std::transform(out, out + frames * 2, out, [](float sample) { return std::clamp(sample, -1.0f, 1.0f); });
}

void SoundMixer::Mix(Voice& voice, float* out, int frames)
{
    if (!voice.data || (voice.isPaused && voice.heard == 0)) voice.isOver |= voice.isStopped;
    if (!voice.data || voice.isOver || (voice.isPaused && voice.heard == 0)) return;
    int64_t silent = std::min<int64_t>(voice.delay, frames);
    voice.delay -= silent;

    // Every change of volume takes one buffer, also that of a pause or an early end: a jump would click.
    float aim = isMuted || voice.isPaused || voice.isStopped ? 0 : voice.volume;
    float step = (aim - voice.heard) / float(frames);
    const Sound::Samples& data = *voice.data;
    for (int64_t i = silent; i < frames; ++i) {
        if (voice.place + 1 >= data.size()) {
            voice.place = 0;
            voice.isOver = !voice.isLooping || data.size() < 2;
            if (voice.isOver) return;
        }
        voice.heard += step;
        out[2 * i] += float(data[voice.place]) * voice.heard / 32768;
        out[2 * i + 1] += float(data[voice.place + 1]) * voice.heard / 32768;
        voice.place += 2;
    }
    voice.heard = aim;
    voice.isOver = voice.isStopped;
}

void SoundMixer::Skip(Voice& voice, int64_t frames)
{
    voice.isOver |= voice.isStopped;
    if (!voice.data || !voice.IsPlaying()) return;
    int64_t silent = std::min(voice.delay, frames);
    voice.delay -= silent;
    voice.place += std::size_t(frames - silent) * 2;
    if (voice.place < voice.data->size()) return;
    voice.isOver = !voice.isLooping || voice.data->empty();
    if (!voice.isOver) voice.place %= voice.data->size();
}
