#pragma once
#include "core/settings/Config.h"
#include "core/settings/GameEnums.h"
#include "engine/drawing/Window.h"
#include "match/GameManager.h"
#include "match/turns/GameControl.h"
#include <string_view>

class DTranslation;

// The texts that name the values of settings and filters.
class UICopy {
public:
    using Text = const DTranslation*;

    // The row of the interface texts with this key; a missing one is an error in the log, and a row that shows its key.
    static Text Row(std::string_view key);

    static Text GetMaxTroops(FilterMaxTroops filter);
    static Text GetMaxTroops(eMaxTroops most);
    static Text GetPortals(ePortals portals);
    static Text GetPortals(FilterPortals filter);
    static Text GetColorblindMode(ColorblindMode mode);
    static Text GetFullscreenMode(Window::Mode mode);
    static Text GetGameRequestSetting(GameRequestSettingType setting);
    static Text GetFriendRequestSetting(FriendRequestSettingType setting);
    static Text GetMapFilter(FilterMap filter);
    static Text GetPhase(GameControl::eMode mode);
    static Text GetDiceRolls(FilterDiceRolls filter);
    static Text GetDiceRolls(eDiceRoll rolls);
    static Text GetRanked(FilterRanked filter);
    static Text GetRanked(bool isRanked);
    static Text GetAlliance(FilterAlliance filter);
    static Text GetAlliance(bool isOn);
    static Text GetBlockers(FilterBlockers filter);
    static Text GetBlockers(bool isOn);
    static Text GetFogOfWar(FilterFogOfWar filter);
    static Text GetFogOfWar(bool isOn);
    static Text GetTurnTimer(FilterTurnTimer filter);
    static Text GetTurnTimer(eTurnTime time);
    static Text GetDifficulty(FilterDifficulty filter);
    static Text GetDifficulty(eAIDifficulty difficulty);
    static Text GetSetup(FilterSetup filter);
    static Text GetSetup(bool isAutomatic);
    static Text GetCardBonus(FilterCardBonus filter);
    static Text GetCardBonus(bool isFixed);
    static Text GetRank(int rankFilter); // none for a number that no rating has
    static Text GetType(eGameSetupType type);
    static Text GetType(GameManager::eGameType type);
};
