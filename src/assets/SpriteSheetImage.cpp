/*
 * Picks the picture from the game time since the round began, so a slow frame skips pictures
 * instead of slowing the emote. Initialize starts it, Step drives it, and Clear or the last round
 * ends it.
 */
#include "assets/SpriteSheetImage.h"
#include "data/DAudio.h"
#include "engine/base/Clock.h"

void SpriteSheetImage::Created()
{
    _image = Self().Get<::Image>();
    // Initialize may have run before this; its first picture must stay visible.
    if (_image && !_enabled) _image->SetAlpha(0);
}

void SpriteSheetImage::Initialize(EmoteAsset::Frames data, int emoteFramerate, int repeatTimes, const DAudio* audio)
{
    _data = std::move(data);
    _emoteFramerate = emoteFramerate;
    _repeatTimes = repeatTimes;
    _audio = audio;
    _index = _repeatIndex = 0;
    _playedAudio = false;
    _image = Self().Get<::Image>();
    _enabled = _image && !_data.empty();
    if (!_enabled) return;
    _image->SetSprite(_data[0].Get());
    _image->SetAlpha(1);
    _animStartedAt = Clock::Game();
}

void SpriteSheetImage::Step()
{
    if (!_enabled) return;
    if (_index == 0) {
        if (_repeatTimes != -1 && _repeatIndex >= _repeatTimes) {
            _enabled = false;
            return _image->SetSprite(_data.back().Get());
        }
        PlayAudio();
    }
    _image->SetSprite(_data[_index].Get());
    // With 10 pictures at 20 per second, 0.25 s gives index 5. At 0.5 s it gives 10, past the end,
    // so the round is counted and the clock starts anew.
    _index = int((Clock::Game() - _animStartedAt) * _emoteFramerate);
    if (_index < int(_data.size())) return;
    ++_repeatIndex;
    _animStartedAt = Clock::Game();
    _index = 0;
}

void SpriteSheetImage::Clear()
{
    _enabled = false;
    _index = _repeatIndex = 0;
    _data.clear();
    if (!_image) return;
    _image->SetSprite(nullptr);
    _image->SetAlpha(0);
}

void SpriteSheetImage::PlayAudio()
{
    if (_audio && !_playedAudio) _audio->Play();
    _playedAudio = true;
}

void SpriteSheetImage::StopAudio()
{
    if (_audio) _audio->Stop();
}
