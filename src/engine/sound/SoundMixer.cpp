/*
 * Plays voices, one for each playing of a sound, by adding them into the buffers that SDL asks for
 * on a thread of its own. Start prepares a voice and lists it; Mix moves it on while there is a
 * device, and Step does so through Skip while there is none. Stopping and pausing only set flags,
 * which the next mix turns into a fade. Finished voices are marked as over and stay listed until
 * Step removes them. Both threads take the guard before they walk the list.
 */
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
constexpr int bufferSize = 1024; // frames of samples, 21 ms
SDL_AudioDeviceID device = 0;
bool isMuted = false;
} // namespace

void SoundMixer::Init()
{
    // This runs at each call, while the readers and the hooks into the loop below are added just
    // once.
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
    wanted.freq = Sound::rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = bufferSize;
    wanted.callback = [](void*, Uint8* bytes, int size) {
        // A frame is two floats, 8 bytes, so a buffer of 8192 bytes holds 1024 frames.
        Mix(reinterpret_cast<float*>(bytes), size / int(2 * sizeof(float)));
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device) {
        Log::Warning(std::string("There is no sound: ") + SDL_GetError());
        return false;
    }
    std::atexit(Close); // the device's thread must not outlive what it reads
    // SDL opens a device paused; without this it would never ask for samples.
    SDL_PauseAudioDevice(device, 0);
    return true;
}

void SoundMixer::Close()
{
    if (!device) return;
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    // Zero makes Step move the voices on by the clock, and lets Open try again.
    device = 0;
}

void SoundMixer::SetMuted(bool muted)
{
    std::lock_guard lock(guard);
    isMuted = muted;
}

void SoundMixer::Start(Sound& sound, std::shared_ptr<Voice> voice, double delay)
{
    voice->sound = sound;
    voice->data = sound.Data();
    // Begins at full loudness instead of fading in, so the volume and level must be set before
    // this call. No lock is needed yet, as the mixing thread can't see the voice until it is
    // listed.
    voice->heard = voice->volume * voice->level;
    // Half a second becomes 24000 frames; a negative delay counts as none.
    voice->delay = std::llround(std::max(delay, 0.0) * Sound::rate);
    std::lock_guard lock(guard);
    voices.push_back(std::move(voice));
}

void SoundMixer::Step(double seconds)
{
    // Must come before the lock: closing waits for the device's thread, which may itself be
    // waiting for the guard in Mix.
    if (device && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) Close(); // it was unplugged
    std::lock_guard lock(guard);
    for (auto& voice : voices) {
        // Asks again each time until the samples have arrived. A voice without a sound gets empty
        // ones, so that it ends instead of waiting forever.
        if (!voice->data) voice->data = voice->sound ? voice->sound->Data() : std::make_shared<Sound::Samples>();
        if (!device) Skip(*voice, std::llround(seconds * Sound::rate));
    }
    // Mix only marks voices, so that the list lets go of their sounds on this thread.
    std::erase_if(voices, [](const auto& voice) { return voice->isOver; });
}

void SoundMixer::Reset()
{
    std::lock_guard lock(guard);
    // A SoundSource may still hold its voice after the list is cleared; the mark tells it that
    // this one no longer plays.
    for (auto& voice : voices) voice->isOver = true;
    voices.clear();
    isMuted = false;
}

void SoundMixer::Mix(float* out, int frames)
{
    std::lock_guard lock(guard);
    std::fill_n(out, frames * 2, 0.0f);
    for (auto& voice : voices) Mix(*voice, out, frames);
    // Many loud voices can add up to more than the device's range from -1 to 1.
    std::transform(out, out + frames * 2, out, [](float sample) { return std::clamp(sample, -1.0f, 1.0f); });
}

void SoundMixer::Mix(Voice& voice, float* out, int frames)
{
    // There is nothing to fade here, so a stop ends the voice at once. The return below would
    // otherwise keep it from ever reaching its end.
    if (!voice.data || (voice.isPaused && voice.heard == 0)) voice.isOver |= voice.isStopped;
    if (!voice.data || voice.isOver || (voice.isPaused && voice.heard == 0)) return;
    int64_t silent = std::min<int64_t>(voice.delay, frames);
    voice.delay -= silent;

    // Every change of volume takes one buffer, also that of a pause or an early end: a jump would click.
    float aim = isMuted || voice.isPaused || voice.isStopped ? 0 : voice.volume * voice.level;
    // From 1 down to 0 over 1024 frames, each frame takes off 1/1024.
    float step = (aim - voice.heard) / float(frames);
    const Sound::Samples& data = *voice.data;
    const std::size_t last = data.size() / 2;
    for (int64_t i = silent; i < frames; ++i) {
        if (voice.place >= double(last)) {
            voice.place = 0;
            // Empty samples end even a looping voice, which also keeps last - 1 below from
            // wrapping around.
            voice.isOver = !voice.isLooping || last == 0;
            if (voice.isOver) return;
        }
        voice.heard += step;
        const auto at = std::size_t(voice.place);
        // The last frame has none after it and is blended with itself.
        const std::size_t next = std::min(at + 1, last - 1);
        const float part = float(voice.place - double(at));
        for (std::size_t side : {0, 1})
            out[2 * std::size_t(i) + side] +=
                std::lerp(float(data[2 * at + side]), float(data[2 * next + side]), part) * voice.heard / 32768;
        voice.place += voice.speed;
    }
    // Removes what rounding left over, so that a faded voice is at exactly 0, as the test for a
    // paused one needs.
    voice.heard = aim;
    // A stopped voice has had its fade in this buffer and can go.
    voice.isOver = voice.isStopped;
}

void SoundMixer::Skip(Voice& voice, int64_t frames)
{
    voice.isOver |= voice.isStopped;
    // Without data the place stands still, so a sound that is still being fetched loses nothing of
    // its beginning.
    if (!voice.data || !voice.IsPlaying()) return;
    int64_t silent = std::min(voice.delay, frames);
    voice.delay -= silent;
    const double length = voice.sound ? voice.sound->Length() * Sound::rate : 0;
    voice.place += double(frames - silent) * voice.speed;
    if (voice.place < length) return;
    voice.isOver = !voice.isLooping || length == 0;
    // Keeps what went past the end: at a length of 48000, place 48100 becomes 100.
    if (!voice.isOver) voice.place = std::fmod(voice.place, length);
}
