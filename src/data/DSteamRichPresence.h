#pragma once
#include "data/DTranslation.h"

// What friends on Steam see of a player. Steam has the texts and gets just the token.
class DSteamRichPresence : public DTranslation {
public:
    std::string TokenID() const { return "#" + std::string(id); }
};
