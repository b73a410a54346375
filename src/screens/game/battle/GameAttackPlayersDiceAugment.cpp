/*
 * Fills one line that explains a dice bonus, with an icon, a reason and the effect. SetData looks
 * the texts up in a single table by augment and colours the effect after the player concerned. The
 * links made in Read must exist before SetData is called.
 */
#include "screens/game/battle/GameAttackPlayersDiceAugment.h"
#include "core/values/ColorUtil.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutNode.h"
#include "match/players/Player.h"
#include "ui/elements/TranslationComponent.h"

namespace {
// The views point at string literals, so they stay valid after the row is gone.
struct Row {
    std::string_view sprite, copy, bonusCopy, bonusArgument;
};

Row RowOf(Qel::Dice::DiceAugment augment)
{
    using enum Qel::Dice::DiceAugment;
    switch (augment) {
    case OnCapital:
        return {"icon_dice_bonus_capitals", "ui_game_dice_augment_defendingCapital", "ui_game_dice_bonus_extraDice",
                "+1"};
    case IsBehindWall:
        return {"icon_dice_bonus_wall", "ui_game_dice_augment_defendingOverWall", "ui_game_dice_bonus_extraDice", "+1"};
    case IsZombie:
        return {"icon_dice_bonus_zombie", "ui_game_dice_augment_attackingZombie",
                "ui_game_dice_bonus_tiesFavourAttacker", ""};
    // Combined flags match no case and end here as well, with empty texts.
    default:
        return {};
    }
}
} // namespace

void GameAttackPlayersDiceAugment::Read(const LayoutNode& settings)
{
    settings.Link("icon", _iconImage);
    settings.Link("reason", _augmentText);
    settings.Link("bonus", _bonusText);
}

void GameAttackPlayersDiceAugment::SetData(const Player& targetPlayer, DiceAugment augmentType)
{
    std::string_view argument;
    const std::string_view bonus = GetBonusCopy(augmentType, argument);
    _iconImage->SetSprite(GetSpriteAugment(augmentType));
    _augmentText->SetID(GetAugmentCopy(augmentType));
    _bonusText->SetID(bonus);
    // The zombie bonus has no number to insert, so its empty argument is skipped; the other two
    // pass "+1".
    if (!argument.empty()) _bonusText->SetParam(0, std::string(argument));
    _bonusText->SetColor(ColorUtil::Readable(targetPlayer.Color()));
    Self().SetActive(true);
}

std::string_view GameAttackPlayersDiceAugment::GetSpriteAugment(DiceAugment augmentType)
{
    return RowOf(augmentType).sprite;
}

std::string_view GameAttackPlayersDiceAugment::GetAugmentCopy(DiceAugment augmentType)
{
    return RowOf(augmentType).copy;
}

// Returns the text and hands its parameter back through argument, which is overwritten even when
// there is none.
std::string_view GameAttackPlayersDiceAugment::GetBonusCopy(DiceAugment augmentType, std::string_view& argument)
{
    argument = RowOf(augmentType).bonusArgument;
    return RowOf(augmentType).bonusCopy;
}
