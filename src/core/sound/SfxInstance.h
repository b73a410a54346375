#pragma once
#include "core/sound/ISession.h"
#include "engine/scene/Tween.h"
#include "engine/sound/SoundSource.h"

// One of the players of short sounds. Sfx lends it out, and it gives itself back when its sound has ended.
class SfxInstance final : public ISession {
public:
    void Init() override {}
    void Reset() override { _source.Stop(); }

    void Play(Sound& clip, float volume, double delay);
    void Stop(); // at once
    float volume() const { return _source.Volume(); }
    void SetVolume(float volume) { _source.SetVolume(volume); }
    int Number() const { return _number; } // of this playing; no other has the same

private:
    SoundSource _source;
    Tween _completion;
    int _number = 0;
};
