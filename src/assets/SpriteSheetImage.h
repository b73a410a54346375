#pragma once
#include "assets/EmoteAsset.h"
#include "engine/canvas/Image.h"

class DAudio;

// Plays an emote's pictures on its object's image, with the emote's sound once. It goes by game time.
class SpriteSheetImage : public CanvasComponent {
public:
    // -1 repeats it without end; the last picture stays otherwise.
    void Initialize(EmoteAsset::Frames data, int emoteFramerate, int repeatTimes, const DAudio* audio);
    void Clear();     // nothing is shown
    void PlayAudio(); // unless it was played
    void StopAudio();
    ::Image* Image() const { return _image.Get(); }
    bool IsPlaying() const { return _enabled; }

    void Created() override;
    void Step() override;

private:
    EmoteAsset::Frames _data;
    int _emoteFramerate = 0, _repeatTimes = 0, _index = 0, _repeatIndex = 0;
    bool _enabled = false, _playedAudio = false;
    double _animStartedAt = 0;
    const DAudio* _audio = nullptr;
    Ref<::Image> _image;
};
