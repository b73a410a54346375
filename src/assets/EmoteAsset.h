#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

class DChatEmote;

// The pictures of an animated emote. Its template is shared by all who show it, and knows whether somebody does.
class EmoteAsset : public Component {
public:
    using Frames = std::vector<Ref<Sprite>>; // in order

    // What a template sets once: the pictures are cut from the sheet.
    void SetPictures(std::shared_ptr<Texture> sheet, std::vector<std::unique_ptr<Sprite>> sprites, int framerate,
                     int repeatTimes);

    const Frames& SpriteAtlas() const { return _frames; }
    int Framerate() const { return _framerate; }     // pictures a second
    int RepeatTimes() const { return _repeatTimes; } // how often it plays; -1 is endless
    float Duration() const { return _framerate > 0 ? float(_frames.size()) / _framerate : 0; } // of one round

    const DChatEmote* Data() const { return _data; }
    void SetData(const DChatEmote* emote) { _data = emote; }

    void MarkUse() { _inUse = true; }
    void MarkCompleted();
    bool InUse() const { return _inUse; }
    double LastUseTime() const { return _lastUseTime; } // real seconds since the program started

private:
    std::shared_ptr<Texture> _sheet;
    std::shared_ptr<const std::vector<std::unique_ptr<Sprite>>> _spriteAtlas;
    Frames _frames;
    int _framerate = 12, _repeatTimes = 1;
    bool _inUse = false;
    double _lastUseTime = 0;
    const DChatEmote* _data = nullptr;
};
