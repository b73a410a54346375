/*
 * Maps game settings and list filters to the translation rows that name them; callers get a
 * pointer to the row, not a string. Where a setting has a filter, both share the same rows, and a
 * filter value that names no setting reads All. The switches end in a default, so a value without
 * a case still gets a row. Row and GetRank look up keys at run time instead: Row makes up a row
 * for a missing key, while GetRank can return null.
 */
#include "ui/elements/UICopy.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Log.h"
#include <fmt/format.h>
#include <map>

namespace {
using Text = UICopy::Text;
// This names the accessor, not its result: the table is asked for at each call, not while the
// program's globals are being set up.
const auto& copy = TranslationData::copy;

Text All()
{
    return copy().ui_gameSelect_Filters_All();
}

Text OnOff(bool isOn)
{
    return isOn ? copy().ui_gameSelect_Filters_On() : copy().ui_gameSelect_Filters_Off();
}

// Works for filter enums that have both On and Off; their other values read All.
template <class Filter> Text OnOffAll(Filter filter)
{
    return filter == Filter::Off || filter == Filter::On ? OnOff(filter == Filter::On) : All();
}
} // namespace

// Looks a key up in the table and falls back on a row of its own making, so the result is never
// null. The made-up row has the key as its id and English text, which makes the gap visible on
// screen.
Text UICopy::Row(std::string_view key)
{
    if (Text row = copy().Item(key)) return row;
    // The map is never destroyed and its nodes don't move when others are added, so pointers
    // handed out earlier stay valid. std::less<> lets find take the string_view without building a
    // string.
    static auto& missing = *new std::map<std::string, DTranslation, std::less<>>;
    auto known = missing.find(key);
    if (known == missing.end()) {
        // Logged only when the key is first missed; later calls find the row in the map.
        Log::Error(fmt::format("Unable to find copy of ID: {}", key));
        known = missing.emplace(key, DTranslation()).first;
        known->second.id = known->second.en = known->first;
    }
    return &known->second;
}

// Turns the filter into the setting of the same name and lets the other overload pick the row, so
// the two can't drift apart.
Text UICopy::GetMaxTroops(FilterMaxTroops filter)
{
    switch (filter) {
    case FilterMaxTroops::Unlimited:
        return GetMaxTroops(eMaxTroops::Unlimited);
    case FilterMaxTroops::Max15:
        return GetMaxTroops(eMaxTroops::Max15);
    case FilterMaxTroops::Max30:
        return GetMaxTroops(eMaxTroops::Max30);
    case FilterMaxTroops::Max60:
        return GetMaxTroops(eMaxTroops::Max60);
    default:
        return All();
    }
}

Text UICopy::GetMaxTroops(eMaxTroops most)
{
    switch (most) {
    case eMaxTroops::Max15:
        return copy().eMaxTroops_15();
    case eMaxTroops::Max30:
        return copy().eMaxTroops_30();
    case eMaxTroops::Max60:
        return copy().eMaxTroops_60();
    // Unlimited has no case of its own and lands here.
    default:
        return copy().eMaxTroops_unlimited();
    }
}

Text UICopy::GetPortals(ePortals portals)
{
    return OnOff(portals == ePortals::On);
}

// Unlike the setting above, which is either on or off, the filter has a third answer: All.
Text UICopy::GetPortals(FilterPortals filter)
{
    return OnOffAll(filter);
}

Text UICopy::GetColorblindMode(ColorblindMode mode)
{
    switch (mode) {
    case ColorblindMode::Protanopia:
        return copy().eSetting_colorblindMode_protanopia();
    case ColorblindMode::Deuteranopia:
        return copy().eSetting_colorblindMode_deuteranopia();
    case ColorblindMode::Tritanopia:
        return copy().eSetting_colorblindMode_tritanopia();
    // A mode without a case reads as none, so a new mode needs its own case to show its name.
    default:
        return copy().eSetting_colorblindMode_none();
    }
}

Text UICopy::GetFullscreenMode(Window::Mode mode)
{
    switch (mode) {
    // A maximized window still counts as windowed, so the two modes share a text.
    case Window::Mode::Maximized:
    case Window::Mode::Windowed:
        return copy().eSettings_screenType_windowed();
    case Window::Mode::Borderless:
        return copy().eSettings_screenType_borderlessWindow();
    default:
        return copy().eSettings_screenType_fullscreen();
    }
}

Text UICopy::GetGameRequestSetting(GameRequestSettingType setting)
{
    switch (setting) {
    case GameRequestSettingType::FriendsAndSimilarRank:
        return copy().eSettings_similarRankAndFriends();
    case GameRequestSettingType::FriendsOnly:
        return copy().eSettings_friendsOnly();
    case GameRequestSettingType::Off:
        return copy().eSettings_off();
    // Everyone is the fallback: a value without a case reads as all players, not as off.
    default:
        return copy().eSettings_allPlayers();
    }
}

Text UICopy::GetFriendRequestSetting(FriendRequestSettingType setting)
{
    switch (setting) {
    case FriendRequestSettingType::SimilarRank:
        return copy().eSettings_similarRankOnly();
    case FriendRequestSettingType::Off:
        return copy().eSettings_off();
    // The same fallback as for game requests, but with no choice for friends only.
    default:
        return copy().eSettings_allPlayers();
    }
}

Text UICopy::GetMapFilter(FilterMap filter)
{
    // Only Owned has a text of its own; the other values read All.
    return filter == FilterMap::Owned ? copy().ui_gameSelect_Filters_Map_Owned() : All();
}

Text UICopy::GetPhase(GameControl::eMode mode)
{
    switch (mode) {
    case GameControl::eMode::claim:
        return copy().ui_game_phase_claim();
    case GameControl::eMode::combat:
        return copy().ui_game_phase_attack();
    case GameControl::eMode::fortify:
        return copy().ui_game_phase_fortify();
    case GameControl::eMode::capitalSelect:
        return copy().ui_game_phase_capitalSelect();
    // Draft is the fallback, so a mode that isn't listed above shows as the draft phase.
    default:
        return copy().ui_game_phase_draft();
    }
}

Text UICopy::GetDiceRolls(FilterDiceRolls filter)
{
    switch (filter) {
    case FilterDiceRolls::TrueRandom:
        return GetDiceRolls(eDiceRoll::TrueRandom);
    case FilterDiceRolls::BalancedBlitz:
        return GetDiceRolls(eDiceRoll::BalancedBlitz);
    default:
        return All();
    }
}

Text UICopy::GetDiceRolls(eDiceRoll rolls)
{
    // Only BalancedBlitz is tested, so another value reads as true random.
    return rolls == eDiceRoll::BalancedBlitz ? copy().ui_settingsMap_diceRolls_balancedBlitz()
                                             : copy().ui_settingsMap_diceRolls_trueRandom();
}

Text UICopy::GetRanked(FilterRanked filter)
{
    // Both values are tested before the call, because the bool overload knows only yes and no:
    // without the test, a filter set to neither would read No instead of All.
    return filter == FilterRanked::No || filter == FilterRanked::Yes ? GetRanked(filter == FilterRanked::Yes) : All();
}

Text UICopy::GetRanked(bool isRanked)
{
    return isRanked ? copy().ui_gameSelect_Filters_Yes() : copy().ui_gameSelect_Filters_No();
}

Text UICopy::GetAlliance(FilterAlliance filter)
{
    return OnOffAll(filter);
}

Text UICopy::GetAlliance(bool isOn)
{
    return OnOff(isOn);
}

Text UICopy::GetBlockers(FilterBlockers filter)
{
    return OnOffAll(filter);
}

Text UICopy::GetBlockers(bool isOn)
{
    return OnOff(isOn);
}

Text UICopy::GetFogOfWar(FilterFogOfWar filter)
{
    return OnOffAll(filter);
}

Text UICopy::GetFogOfWar(bool isOn)
{
    return OnOff(isOn);
}

// Each length of turn goes on to the overload for the setting; what is left, a filter without a
// length, reads All.
Text UICopy::GetTurnTimer(FilterTurnTimer filter)
{
    switch (filter) {
    case FilterTurnTimer::Seconds60:
        return GetTurnTimer(eTurnTime::Seconds60);
    case FilterTurnTimer::Seconds90:
        return GetTurnTimer(eTurnTime::Seconds90);
    case FilterTurnTimer::Seconds120:
        return GetTurnTimer(eTurnTime::Seconds120);
    case FilterTurnTimer::Minutes3:
        return GetTurnTimer(eTurnTime::Minutes3);
    case FilterTurnTimer::Minutes5:
        return GetTurnTimer(eTurnTime::Minutes5);
    case FilterTurnTimer::Minutes8:
        return GetTurnTimer(eTurnTime::Minutes8);
    default:
        return All();
    }
}

Text UICopy::GetTurnTimer(eTurnTime time)
{
    switch (time) {
    case eTurnTime::Seconds60:
        return copy().eTurnTime_seconds60s();
    case eTurnTime::Seconds90:
        return copy().eTurnTime_seconds90s();
    case eTurnTime::Seconds120:
        return copy().eTurnTime_seconds120s();
    case eTurnTime::Minutes3:
        return copy().eTurnTime_seconds3m();
    case eTurnTime::Minutes5:
        return copy().eTurnTime_seconds5m();
    case eTurnTime::Minutes8:
        return copy().eTurnTime_seconds8m();
    // A time without a case reads as no timer. The filter overload never gets here, as it passes
    // on only the six lengths listed.
    default:
        return copy().eTurnTime_secondsOff();
    }
}

Text UICopy::GetDifficulty(FilterDifficulty filter)
{
    switch (filter) {
    case FilterDifficulty::Beginner:
        return GetDifficulty(eAIDifficulty::beginner);
    case FilterDifficulty::Easy:
        return GetDifficulty(eAIDifficulty::easy);
    case FilterDifficulty::Medium:
        return GetDifficulty(eAIDifficulty::medium);
    case FilterDifficulty::Hard:
        return GetDifficulty(eAIDifficulty::hard);
    case FilterDifficulty::Expert:
        return GetDifficulty(eAIDifficulty::expert);
    // The fallbacks differ: an unlisted filter value reads All here, but an unlisted difficulty
    // reads as beginner below.
    default:
        return All();
    }
}

Text UICopy::GetDifficulty(eAIDifficulty difficulty)
{
    switch (difficulty) {
    case eAIDifficulty::easy:
        return copy().eAiDifficulty_easy();
    case eAIDifficulty::medium:
        return copy().eAiDifficulty_medium();
    case eAIDifficulty::hard:
        return copy().eAiDifficulty_hard();
    case eAIDifficulty::expert:
        return copy().eAiDifficulty_expert();
    // Beginner has no case and comes through here, also when the filter overload asks for it.
    default:
        return copy().eAiDifficulty_beginner();
    }
}

Text UICopy::GetSetup(FilterSetup filter)
{
    // Once the value is known to be Auto or Manual, the comparison with Auto yields the bool:
    // Manual passes false and gets the manual row.
    return filter == FilterSetup::Auto || filter == FilterSetup::Manual ? GetSetup(filter == FilterSetup::Auto) : All();
}

Text UICopy::GetSetup(bool isAutomatic)
{
    return isAutomatic ? copy().eSetup_auto() : copy().eSetup_manual();
}

Text UICopy::GetCardBonus(FilterCardBonus filter)
{
    // The same pattern, with Fixed as true; Progressive passes false, and the rest reads All.
    return filter == FilterCardBonus::Fixed || filter == FilterCardBonus::Progressive
               ? GetCardBonus(filter == FilterCardBonus::Fixed)
               : All();
}

Text UICopy::GetCardBonus(bool isFixed)
{
    return isFixed ? copy().eCardValue_fixed() : copy().ecCardValue_progressive();
}

// Goes through two tables: the rating row with this rankFilter gives a key, and the key gives the
// text. Callers must expect null, which comes back when no rating has that number, and no error is
// logged here.
Text UICopy::GetRank(int rankFilter)
{
    const DPlayerRating* rating =
        GameData::playerRating().Find([&](const DPlayerRating& row) { return row.rankFilter == rankFilter; });
    return rating ? copy().Item(rating->displayName) : nullptr;
}

// Hosting and joining make no difference to the text, so each pair is folded into one game type
// before the other overload picks the row.
Text UICopy::GetType(eGameSetupType type)
{
    using enum GameManager::eGameType;
    switch (type) {
    case eGameSetupType::onlineHost:
    case eGameSetupType::onlineJoin:
        return GetType(Multiplayer);
    case eGameSetupType::friendsHost:
    case eGameSetupType::friendsJoin:
        return GetType(Friends);
    case eGameSetupType::localGroup:
        return GetType(PassPlay);
    case eGameSetupType::automatchHost:
    case eGameSetupType::automatchJoin:
        return GetType(Automatch);
    // Setup types without a case count as single player.
    default:
        return GetType(SinglePlayer);
    }
}

Text UICopy::GetType(GameManager::eGameType type)
{
    switch (type) {
    case GameManager::eGameType::Multiplayer:
    // Automatch shares the online caption, so onlineHost and automatchJoin end in the same row
    // although they pass through different game types.
    case GameManager::eGameType::Automatch:
        return copy().ui_home_btnPlayOnline();
    case GameManager::eGameType::PassPlay:
        return copy().ui_home_btnPassPlay();
    case GameManager::eGameType::Friends:
        return copy().ui_home_btnPlayFriends();
    default:
        return copy().ui_home_btnSinglePlayer();
    }
}
