#pragma once
#include "engine/sound/Sound.h"
#include <mutex>
#include <vector>

// Mixes everything that is heard. Without a device the sounds go on silently by the clock, so that they last as long as
// ever. Sound never stops for a paused match.
class SoundMixer {
public:
    static void Init(); // opens the library of sounds
    static bool Open(); // the machine's usual device; says whether there is one
    static void Close();
    static void SetMuted(bool muted); // silences all, whatever the volumes are

private:
    friend class SoundSource;

    // One playing of a sound.
    struct Voice {
        std::shared_ptr<const Sound::Samples> data; // none until it is fetched
        Ref<Sound> sound;                           // main thread only
        double place = 0;                           // frame of samples that comes next
        float speed = 1;                            // 2 is an octave higher
        int64_t delay = 0;                          // frames of samples until it begins
        float volume = 1, level = 1, heard = 0;     // heard follows both without a click
        bool isLooping = false, isPaused = false, isStopped = false, isOver = false;
        bool IsPlaying() const { return !isPaused && !isStopped && !isOver; }
    };

    static void Start(Sound& sound, std::shared_ptr<Voice> voice, double delay);
    static void Step(double seconds); // once a frame
    static void Reset();
    static void Mix(float* out, int frames);
    static void Mix(Voice& voice, float* out, int frames);
    static void Skip(Voice& voice, int64_t frames); // unheard
    static std::mutex guard;                        // over all voices: the device asks from a thread of its own
    static std::vector<std::shared_ptr<Voice>> voices;
};
