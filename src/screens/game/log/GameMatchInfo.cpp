/*
 * Builds plain text about the running match for the side of the battle log: its ID and a list of
 * captions with values. Lines reads the present state from the match, the map and the settings on
 * each call and keeps nothing, so a caller has to ask again to see a new round or ping. What can't
 * be found becomes "-", "Unknown" or an empty value, so the text can be built without a match.
 */
#include "screens/game/log/GameMatchInfo.h"
#include "core/values/StringUtil.h"
#include "data/DGameMode.h"
#include "data/DTranslation.h"
#include "engine/text/Literal.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchSession.h"
#include "network/room/NetworkManager.h"
#include "ui/elements/TextLabelUtil.h"
#include "ui/elements/UICopy.h"
#include <fmt/format.h>

std::string GameMatchInfo::ID()
{
    std::string id = MatchHost::Session().gameID;
    // Breaks a long ID after its first underscore, which stays: "ab_cd" becomes "ab_" with "cd" on
    // the next line. An ID without one is left whole.
    if (const auto place = id.find('_'); place != std::string::npos) id.insert(place + 1, "\n");
    return id.empty() ? "-" : id;
}

std::string GameMatchInfo::Lines()
{
    const Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    const ::Map* map = MapManager::Map();
    const DGameMode* mode = DGameMode::GetGameMode(GameManager::gameMode);
    auto rank = [](int number) {
        const DTranslation* name = UICopy::GetRank(number);
        // A rank number without a name still gives a sign, so the range below keeps its shape.
        return std::string(name ? name->copy() : "-");
    };

    std::string lines;
    // The caption is the key of a translation, not the text itself; each call ends its own line,
    // so the order of calls is the order on screen.
    auto add = [&lines](std::string_view caption, std::string_view value) {
        lines += fmt::format("<b>{}</b> {}\n", TextLabelUtil::WithColon(UICopy::Row(caption)->copy()), value);
    };
    add("ui_game_pause_player", own ? Literal(own->DisplayName()) : "Unknown");
    // Rounds are counted from 0, so the first is shown as 1.
    add("ui_game_round", std::to_string(GameManager::currentRound + 1));
    // The network is asked only in an online match; offline, or before a round trip is known, the
    // line shows "-".
    const auto ping = Config::SetupIsOnline() ? NetworkManager::RoundTrip() : std::nullopt;
    add("ui_game_ping", ping ? std::to_string(*ping) : "-");
    add("ui_game_type", UICopy::GetType(Config::setupGameType())->copy());
    add("Ui_settingsMap_labelGameMode", mode && mode->name ? mode->name->copy() : "");
    add("ui_settingsMap_map", map ? map->MapInfo().GetShortName(MatchHost::Account().Language()) : "Unknown");
    add("ui_gameSelect_Filters_Setup", UICopy::GetSetup(GameManager::isAutoSetup)->copy());
    add("Ui_settingsMap_labelTurnTimer", UICopy::GetTurnTimer(GameManager::turnTime)->copy());
    // The difficulty is carried over by its number, so both sides have to number the levels alike.
    add("Ui_settingsMap_labelAiDificulty",
        UICopy::GetDifficulty(eAIDifficulty(int(GameManager::botDifficulty)))->copy());
    add("ui_settingsMap_Ranked", UICopy::GetRanked(GameManager::isRanked)->copy());
    add("Ui_settingsMap_labelCardType", UICopy::GetCardBonus(GameManager::isFixedCardValues)->copy());
    add("ui_settingsMap_diceRolls", UICopy::GetDiceRolls(GameManager::diceRolls)->copy());
    add("ui_settingsMap_MinMaxRank_Short", rank(GameManager::minimumRank) + "-" + rank(GameManager::maximumRank));
    add("ui_settingsMap_Alliances", UICopy::GetAlliance(GameManager::isAlliance)->copy());
    add("ui_settingsMap_FogOfWar", UICopy::GetFogOfWar(GameManager::isFogOfWar)->copy());
    add("ui_settingsMap_Blockers", UICopy::GetBlockers(GameManager::isBlockers)->copy());
    // These last two options have a line only while their feature is turned on.
    if (Config::FeaturePortals()) add("ui_settingsMap_Portals", UICopy::GetPortals(GameManager::portals)->copy());
    if (Config::FeatureMaxTroops())
        add("ui_settingsMap_MaxTroops", UICopy::GetMaxTroops(GameManager::maxTroops)->copy());
    return lines;
}
