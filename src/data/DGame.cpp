/*
 * Answers for scenarios and custom games alike, mostly by asking the map they are played on.
 */
#include "data/DGame.h"
#include "data/DataHost.h"
#include "data/GameData.h"

bool DGame::IsOwned() const
{
    return debugOnly || map->IsOwned();
}

int DGame::Index() const
{
    const auto* scenario = dynamic_cast<const DScenario*>(this);
    // What is no scenario is taken for a DCustom unchecked, so a third kind of game would break
    // this cast.
    return scenario ? GameData::scenario().IndexOf(scenario)
                    : GameData::custom().IndexOf(static_cast<const DCustom*>(this));
}

bool DGame::IsScenario() const
{
    return dynamic_cast<const DScenario*>(this);
}

bool DGame::IsMapAvailable() const
{
    if (debugOnly) return true;
    return DataHost::Get().IsMapAvailable(map->id) && (!map->IsReward() || map->IsOwned());
}

const DGame* DGame::GetGame(int uid)
{
    auto isWanted = [uid](const DGame& game) { return game.uid == uid; };
    // Scenarios come first and win if a custom game has the same uid.
    if (const DGame* scenario = GameData::scenario().Find(isWanted)) return scenario;
    return GameData::custom().Find(isWanted);
}
