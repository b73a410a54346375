/*
 * Puts together what Steam and Discord show about the running match. FindRows picks the text rows
 * from the kind of setup, and GetGamePresence adds map, round, mode and, where one is played, the
 * scenario. A match played alone ends there; online matches and those shared on one device also
 * get the size of their party.
 */
#include "screens/game/GamePresence.h"
#include "core/settings/Config.h"
#include "data/DCustom.h"
#include "data/DGameMode.h"
#include "data/DScenario.h"
#include "data/TranslationData.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchSession.h"
#include "platform/services/SteamSocial.h"
#include <algorithm>

namespace {
struct Rows {
    const char *steam, *discord;
};

Rows FindRows(bool isWatching, bool isScenario)
{
    // Friends are asked about before online in general. Where both are true, the friends' texts
    // win, and ranked or unranked no longer matters.
    if (Config::SetupIsFriends()) {
        if (isWatching) return {"status_spectatingGame_friends", "state_spectatingGame"};
        return {"status_playingGame_friends", "state_playingGame_friends"};
    }
    if (Config::SetupIsOnline()) {
        if (isWatching) return {"status_spectatingGame_online", "state_spectatingGame"};
        if (GameManager::isRanked) return {"status_playingGame_online_ranked", "state_playingGame_ranked"};
        return {"status_playingGame_online_unranked", "state_playingGame_online"};
    }
    if (Config::setupGameType() == eGameSetupType::localGroup)
        return {"status_playingGame_passAndPlay", "state_playingGame_passAndPlay"};
    if (isScenario) return {"status_playingGame_scenario", "state_playingGame_scenario"};
    return {"status_playingGame_singlePlayer", "state_playingGame_singleplayer"};
}
} // namespace

Presence GetGamePresence()
{
    using Key = SteamSocial::RichPresenceKey;
    const bool isOnline = Config::SetupIsOnline(), isGroup = Config::setupGameType() == eGameSetupType::localGroup;
    // A scenario counts only in a match played alone, so neither online nor shared matches name
    // one.
    const DScenario* scenario = isOnline || isGroup ? nullptr : GameManager::GetGameData<DScenario>();
    const Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    const bool isWatching = isOnline && own && own->isSpectator;
    const Rows rows = FindRows(isWatching, scenario);
    // Rounds are counted from 0 but shown from 1: 0 gives "1" and 4 gives "5". A value of -1 or
    // less gives "0" instead of a negative number.
    const std::string round = std::to_string(std::max(0, GameManager::currentRound + 1));
    const DTranslation& mode = *DGameMode::GetGameMode(GameManager::gameMode)->name;
    const DMap* map = MapManager::MapData();
    // Without a map, or with one that has no custom entry, the map key is still sent, with empty
    // text.
    const DCustom* game = map ? DCustom::GetCustomFromMap(map) : nullptr;

    Presence presence{.steamRow = rows.steam, .map = map, .isPlaying = true, .isWatching = isWatching};
    presence.steamKeys = {{Key::MAP, std::string(game ? game->steamRichPresence : "")},
                          {Key::ROUND, round},
                          {Key::MODE, std::string(mode.id)}};
    presence.discordState = TranslationData::discordRichPresence().Text(rows.discord);
    presence.discordDetails = std::string(scenario ? scenario->name->copy() : mode.copy()) + " - " + round;
    if (scenario) presence.steamKeys.emplace_back(Key::SCENARIO, scenario->steamRichPresence);
    if (!isOnline && !isGroup) return presence;

    presence.partyID = MatchHost::Session().gameID;
    presence.partySize = GameManager::HumanPlayerCount();
    // The limit counts all seats, robots included, while the size counts people: two people and
    // four robots give 2 of 6.
    presence.partyMost = GameManager::PlayerCount();
    // A shared device gets the party fields but no group key, which is for online matches.
    if (isOnline) presence.steamKeys.emplace_back(Key::PLAYER_GROUP, presence.partyID);
    // The size is left out in one case only, for somebody who watches a match among friends.
    if (!isWatching || !Config::SetupIsFriends())
        presence.steamKeys.emplace_back(Key::PLAYER_GROUP_SIZE, std::to_string(presence.partySize));
    return presence;
}
