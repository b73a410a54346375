#pragma once
#include "data/DChatEmoji.h"

// An animated picture with a sound.
class DChatEmote : public DChatEmoji {
public:
    std::string_view icon; // the sprite of its button
    bool isWide = false;
    std::string_view audio; // its sound cue

    ContentItemType Category() const override { return ContentItemType::Emote; }

    static const DChatEmote* GetEmote(std::string_view id, bool hasDefault); // by default the thumbs up
};
