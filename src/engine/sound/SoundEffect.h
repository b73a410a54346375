#pragma once
#include "engine/sound/SoundMixer.h"

// Refers to one playing of an effect. A late handle never touches another sound.
class SoundEffect {
public:
    static constexpr int Most = 24; // at once

    SoundEffect() = default;
    // Plays nothing when too many play already: IsPlaying is false then.
    static SoundEffect Play(Sound& sound, float volume = 1, double delay = 0);

    void Stop();
    void SetVolume(float volume);
    bool IsPlaying() const;

private:
    std::weak_ptr<SoundMixer::Voice> _voice;
};
