/*
 * Finds player colours by id, by place in the table or by seat; an unknown id gives null, or red
 * if hasDefault is set.
 */
#include "data/DPlayerColor.h"
#include "data/GameData.h"

int DPlayerColor::Index() const
{
    return GameData::playerColor().IndexOf(this);
}

bool DPlayerColor::HasColor(std::string_view id)
{
    return GameData::playerColor().Contains(id);
}

const DPlayerColor* DPlayerColor::GetColor(std::string_view id, bool hasDefault)
{
    const DPlayerColor* color = GameData::playerColor().Item(id);
    return color || !hasDefault ? color : GameData::playerColor().color_red();
}

const DPlayerColor* DPlayerColor::GetOriginalColor(int seat)
{
    const auto& colors = GameData::playerColor();
    // Seats are tied to named rows, so reordering the table changes Index() but not these. A
    // negative seat gets white too.
    switch (seat) {
    case 0:
        return colors.color_red();
    case 1:
        return colors.color_green();
    case 2:
        return colors.color_blue();
    case 3:
        return colors.color_yellow();
    case 4:
        return colors.color_orange();
    case 5:
        return colors.color_pink();
    default:
        return colors.color_white();
    }
}
