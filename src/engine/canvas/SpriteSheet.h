#pragma once
#include "engine/base/Event.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Component.h"
#include <vector>

// Shows one sprite after the other on its object's image. It goes by unscaled time.
class SpriteSheet : public Component {
public:
    void SetFrames(std::vector<Ref<Sprite>> frames);
    void Play(float framesPerSecond, int rounds = 1); // from the first; -1 round is endless
    void Stop() { _isPlaying = false; }               // on the frame that it shows
    bool IsPlaying() const { return _isPlaying; }
    double Length() const { return _frames.size() / _rate; } // of one round, in seconds

    Event<> Ended; // after the last round, whose last frame stays

    void Step() override;

private:
    void Show(int frame);

    std::vector<Ref<Sprite>> _frames;
    double _rate = 24, _time = 0;
    int _rounds = 1, _shown = -1;
    bool _isPlaying = false;
};
