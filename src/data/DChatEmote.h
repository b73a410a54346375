#pragma once
#include "data/DChatEmoji.h"

// An animated picture with a sound.
class DChatEmote : public DChatEmoji {
public:
    std::string_view icon; // the sprite of its button
    // Unset: how fast, how long and how often it plays is told by its EmoteAsset.
    int framesPerSprite = 0;
    float duration = 0;
    int repeatTimes = 0;
    bool isWide = false;
    std::string_view audio; // its sound cue

    ContentItemType Category() const override { return ContentItemType::Emote; }

    static const DChatEmote* GetEmote(std::string_view id, bool hasDefault); // by default the thumbs up
};
