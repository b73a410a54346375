#pragma once
#include "engine/sound/SoundMixer.h"

// Plays one sound at a time, such as a piece of music. It falls silent when it is destroyed; a copy starts silent.
class SoundSource {
public:
    SoundSource() = default;
    explicit SoundSource(Sound& sound) : _sound(sound) {}
    SoundSource(const SoundSource& other) : _sound(other._sound), _volume(other._volume), _isLooping(other._isLooping)
    {
    }
    SoundSource& operator=(const SoundSource&) = delete;
    ~SoundSource() { Stop(); }

    Sound* GetSound() const { return _sound.Get(); }
    void SetSound(Sound* sound); // stops the one before
    float Volume() const { return _volume; }
    void SetVolume(float volume);
    void SetLooping(bool looping);
    float Level() const { return _level; }
    void SetLevel(float level);                    // of the volume, for a while: 1 is all of it
    void SetSpeed(float speed) { _speed = speed; } // from the next time it plays: 2 is an octave higher

    void Play(double delay = 0); // a paused one goes on, a playing one isn't disturbed
    void Pause();
    void Stop();
    bool IsPlaying() const; // also while it waits for its delay

private:
    Ref<Sound> _sound;
    float _volume = 1;
    float _level = 1, _speed = 1;
    bool _isLooping = false;
    std::shared_ptr<SoundMixer::Voice> _voice;
};
