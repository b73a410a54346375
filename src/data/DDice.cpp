/*
 * Looks dice up by id; an unknown one gives null unless hasDefault is set.
 */
#include "data/DDice.h"
#include "data/GameData.h"

const DDice* DDice::GetDice(std::string_view id, bool hasDefault)
{
    const DDice* dice = GameData::dice().Item(id);
    return dice || !hasDefault ? dice : GameData::dice().dice_classicDefault_base_red();
}
