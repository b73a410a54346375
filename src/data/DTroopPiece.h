#pragma once
#include "data/DContent.h"
#include <glm/vec3.hpp>

// The figure that stands for a player's armies.
class DTroopPiece : public DContent {
public:
    std::string_view path;                // no row has one
    glm::vec3 posOffset{0}, rotOffset{0}; // in a battle; the turn also in the status panel
    glm::vec3 statusRotOffset{0};         // 0 in every row
    float scale = 0;                      // in the attack tray
    float statusScale = 0;                // in the status panel

    ContentItemType Category() const override { return ContentItemType::Troop; }
    static const DTroopPiece* GetTroop(std::string_view id, bool hasDefault); // by default the classic one
};
