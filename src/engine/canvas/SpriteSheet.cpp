/*
 * Picks the frame from the time since Play, so a long step skips frames instead of slowing the
 * animation.
 */
#include "engine/canvas/SpriteSheet.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Image.h"

void SpriteSheet::SetFrames(std::vector<Ref<Sprite>> frames)
{
    _frames = std::move(frames);
    _isPlaying = false;
    // Makes the next Show set the sprite even if its index is the same as before.
    _shown = -1;
}

void SpriteSheet::Play(float framesPerSecond, int rounds)
{
    if (_frames.empty() || framesPerSecond <= 0 || rounds == 0) return;
    _rate = framesPerSecond;
    _rounds = rounds;
    _time = 0;
    _isPlaying = true;
    Show(0);
}

void SpriteSheet::Show(int frame)
{
    if (frame == _shown) return;
    _shown = frame;
    if (Image* image = Self().Get<Image>()) image->SetSprite(_frames[frame].Get());
}

void SpriteSheet::Step()
{
    if (!_isPlaying) return;
    _time += Clock::Delta();
    auto passed = int64_t(_time * _rate + Clock::tolerance), count = int64_t(_frames.size());
    // At 24 frames a second, 0.3 seconds give 7; with five frames and two rounds that is frame 2.
    if (_rounds < 0 || passed < count * _rounds) return Show(int(passed % count));
    Show(int(count) - 1);
    // Cleared before the event, so that a handler can call Play again.
    _isPlaying = false;
    Ended.Raise();
}
