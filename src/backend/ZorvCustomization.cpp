/*
 * Selects those colours from the game data that report themselves as available.
 */
#include "backend/ZorvCustomization.h"
#include "data/GameData.h"

std::vector<const DPlayerColor*> ZorvCustomization::AvailableColors() const
{
    return GameData::playerColor().FindAll([](const DPlayerColor& color) { return color.IsAvailable(); });
}
