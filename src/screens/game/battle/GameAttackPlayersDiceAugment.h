#pragma once
#include "dice/DiceAugment.h"
#include "ui/elements/UIComponent.h"

class Image;
class Player;
class TranslationComponent;

// Why a side throws other dice than usual: a capital, a wall, a zombie.
class GameAttackPlayersDiceAugment final : public UIComponent {
public:
    using DiceAugment = Qel::Dice::DiceAugment;

    void SetData(const Player& targetPlayer, DiceAugment augmentType);

    // Empty for what is no single augment.
    static std::string_view GetSpriteAugment(DiceAugment augmentType);
    static std::string_view GetAugmentCopy(DiceAugment augmentType);
    static std::string_view GetBonusCopy(DiceAugment augmentType, std::string_view& argument);

    void Read(const LayoutNode& settings) override;

private:
    Ref<Image> _iconImage;
    Ref<TranslationComponent> _augmentText, _bonusText;
};
