#pragma once
#include "core/sound/ObjectPool.h"
#include "core/sound/SfxInstance.h"
#include "engine/base/Event.h"

// Plays every sound of the program: short effects, and music whose pieces fade into each other. The sound cues choose
// what, how loud and when; the player's two volumes are kept here. To silence everything for a while, mute the
// SoundMixer: the volumes stay as they are.
class Sfx {
public:
    static constexpr int mostEffects = 24; // at once

    static float volumeSfx();
    static void SetVolumeSfx(float volume); // of sounds that start from now on
    static float volumeMusic();
    static void SetVolumeMusic(float volume); // heard at once

    static Event<std::string_view> Heard; // tells the file of each cue that is to be heard, sound or music
    static SfxInstance* Play(Sound& clip, float volume = 1, double delay = 0); // none when too many play already
    static void Stop(int number); // of an instance; nothing happens when its sound has ended
    static void PlayMusic(Sound& clip, bool loop = true, float volume = 1, bool restart = false);
    static void StopMusic(const Sound& clip); // without a fade
    static void SinkMusic(double seconds);    // while something more important is heard
    static const Sound* CurrentMusic();
    static float MusicLevel(const Sound& clip); // how loud it is right now; 0 for what isn't playing

    static std::unique_ptr<SfxInstance> CreateInstance() { return std::make_unique<SfxInstance>(); }
    static ObjectPool<SfxInstance>& pool();
    static void Init(); // silence
};
