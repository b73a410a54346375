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
    bool IsLooping() const { return _isLooping; }
    void SetLooping(bool looping);

    void Play(double delay = 0); // a paused one goes on, a playing one isn't disturbed
    void Pause();
    void Stop();
    bool IsPlaying() const; // also while it waits for its delay

private:
    Ref<Sound> _sound;
    float _volume = 1;
    bool _isLooping = false;
    std::shared_ptr<SoundMixer::Voice> _voice;
};
