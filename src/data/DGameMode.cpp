/*
 * Picks the colours of a game mode and finds its row by either of two enums, both derived from
 * uid: a row with uid 2 is mode 2 and filter 3.
 */
#include "data/DGameMode.h"
#include "data/GameData.h"

glm::vec4 DGameMode::GetFillColor(bool isCustom) const
{
    return (isCustom ? GameData::colorPreset().main_red() : fillColor)->GetColor();
}

glm::vec4 DGameMode::GetOutlineColor(bool isCustom) const
{
    return (isCustom ? GameData::colorPreset().fontOutline_red() : outlineColor)->GetColor();
}

const std::vector<const DGameMode*>& DGameMode::VisibleGameModes()
{
    // Gathered once, on the first call, so the table must be filled by then.
    static const auto modes = GameData::gameMode().FindAll([](const DGameMode& mode) { return mode.IsVisible(); });
    return modes;
}

const DGameMode* DGameMode::GetGameMode(eGameMode mode)
{
    return GameData::gameMode().Find([mode](const DGameMode& row) { return row.Mode() == mode; });
}

const DGameMode* DGameMode::GetGameMode(FilterGameMode filter)
{
    return GameData::gameMode().Find([filter](const DGameMode& row) { return row.Filter() == filter; });
}
