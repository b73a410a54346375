/*
 * Stores an emote's sheet, its pictures and their timing, and notes when its use ended. The
 * pictures are owned by a shared list, while the frames only refer to them.
 */
#include "assets/EmoteAsset.h"
#include "engine/base/Clock.h"

void EmoteAsset::SetPictures(std::shared_ptr<Texture> sheet, std::vector<std::unique_ptr<Sprite>> sprites,
                             int framerate, int repeatTimes)
{
    _sheet = std::move(sheet);
    _frames.clear();
    // Has to come before the list is moved away. The move leaves each sprite at its address, so
    // these references stay good.
    for (const auto& sprite : sprites) _frames.emplace_back(sprite.get());
    _spriteAtlas = std::make_shared<std::vector<std::unique_ptr<Sprite>>>(std::move(sprites));
    _framerate = framerate;
    _repeatTimes = repeatTimes;
}

void EmoteAsset::MarkCompleted()
{
    _inUse = false;
    _lastUseTime = Clock::Real();
}
