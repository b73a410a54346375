#pragma once
#include "data/DContent.h"

// A look of the dice.
class DDice : public DContent {
public:
    std::string_view path; // no row has one
    bool flipped = false;  // the model is shown turned by half

    ContentItemType Category() const override { return ContentItemType::Dice; }
    static const DDice* GetDice(std::string_view id, bool hasDefault); // by default the classic red one
};
