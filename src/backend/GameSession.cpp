/*
 * Keeps the backend informed about a match: it opens or joins a record, sends who sits where at
 * the start, sends how things stand at intervals, and closes it with the final places. Create or
 * Join sets gameID, which the later calls send as their key, and three flags decide which of them
 * go out. Player values are numbered by seat, in the order of GameManager::players. An error that
 * demands a log-out is handled by MustLogOut; others reach the caller's onError, cancel the start
 * or, during play, are let go.
 */
#include "backend/GameSession.h"
#include "backend/Zorv.h"
#include "backend/ZorvChat.h"
#include "core/Config.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MapManager.h"
#include "match/Player.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace {
constexpr double LongestWait = 5; // seconds for the record of a match on this device

enum class WirePlayer { Person = 1, AI = 2 };

int AvatarNumber(const Player& player)
{
    return DAvatar::GetAvatar(player.avatarID, true)->uid + 1;
}

WirePlayer KindOf(const Player& player)
{
    return player.ai() ? WirePlayer::AI : WirePlayer::Person;
}

std::string Seat(std::string_view key, std::size_t place)
{
    // Seats count from one: playerName at place 0 becomes playerName_1.
    return fmt::format("{}_{}", key, place + 1);
}

std::string RatingId(int filter)
{
    const DPlayerRating* rating = DPlayerRating::GetRatingFromFilter(filter);
    return rating ? std::string(rating->id) : "";
}
} // namespace

void GameSession::Create(int gameType, const std::string& id, std::function<void()> onSuccess,
                         std::function<void(int)> onError, bool forceRestart)
{
    using Game = GameManager;
    const MapInfo* map = MapManager::MapData() ? MapsInfo::GetMapInfo(MapManager::MapData()->id) : nullptr;
    // Returning here calls neither callback. A running match is left alone unless a restart is
    // forced.
    if ((_isStarted && !forceRestart) || !Game::gameData || !map) return;
    gameID = id;
    _isEnded = _isStarted = false;
    _isJoined = true;
    // Both lambdas below keep this number; after another Create it no longer matches, and they
    // call nobody back.
    const int number = ++_creation;
    const bool isLocal = Config::SetupIsLocal();

    // Whichever comes first: the answer or, on this device, the end of patience.
    auto isOpen = std::make_shared<bool>(true);
    auto answer = [=, this](const DServerApi& item, int error) {
        // Comes before the check below, so chat messages are taken in even from an answer that is
        // late.
        if (error == SUCCESS && item.ContainsKey("chatMessages"))
            Zorv::Chat().ParseCommunityMessages(item.GetItem("chatMessages"));
        // The exchange lets only one side go on: if the wait ends after five seconds and the
        // answer comes after seven, onSuccess has already run and the answer stops here.
        if (!std::exchange(*isOpen, false) || number != _creation) return;
        if (error == SUCCESS || ZorvErrorCodeUtil::IsGamePlayable(error)) {
            OverlayScreen* overlay = UIManager::overlay();
            // Some errors leave the match playable; then the player is told the code, except when
            // merely offline, and the caller still gets onSuccess.
            if (error != SUCCESS && !ZorvErrorCodeUtil::IsOffline(error) && overlay)
                overlay->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_onlineServerErrorCreate"),
                                       {std::to_string(error)});
            onSuccess();
        } else if (!MustLogOut(error)) {
            // Reached only when MustLogOut returned false; after a log-out the caller hears
            // nothing.
            onError(error);
        }
    };
    const bool isScenario = Game::gameData->IsScenario();
    // Choices such as mode, bot level and portals go out one above their own number. Game type 2
    // is sent as 3, while a scenario is sent as type 1 whatever was passed in.
    GameData::serverApi().GameCreate()->Call(answer, Json::Object{{"key", gameID},
                                                                  {"gameConfig", std::string(Game::gameData->id)},
                                                                  {"type", isScenario ? 1 : gameType + 1},
                                                                  {"placement", Game::isAutoSetup ? 0 : 1},
                                                                  {"mode", int(Game::gameMode) + 1},
                                                                  {"cardLevel", Game::isFixedCardValues ? 1 : 2},
                                                                  {"AILevel", int(Game::botDifficulty) + 1},
                                                                  {"timer", int(Game::GetTurnTimeSeconds())},
                                                                  {"fogOfWar", int(Game::isFogOfWar)},
                                                                  {"blockers", int(Game::isBlockers)},
                                                                  {"alliance", int(Game::isAlliance)},
                                                                  {"ranked", int(Game::isRanked)},
                                                                  {"minRank", RatingId(Game::minimumRank)},
                                                                  {"maxRank", RatingId(Game::maximumRank)},
                                                                  {"maxTroops", int(Game::maxTroops) + 1},
                                                                  {"portals", int(Game::portals) + 1},
                                                                  {"mapVersionID", map->version}});
    if (isLocal && *isOpen)
        Delay(LongestWait, [=, this] {
            if (std::exchange(*isOpen, false) && number == _creation) onSuccess();
        });
}

void GameSession::Join(int hostType, const std::string& id, std::function<void(int, std::string)> onSuccess,
                       std::function<void(int)> onError)
{
    gameID = id;
    // Set before the answer, so a Leave in the meantime is reported to the backend.
    _isJoined = true;
    const BaseScreen* screen = UIManager::current.Get();
    // On the multiplayerGames and settingsPlayers screens the match has yet to start, so Start
    // must still go through. On another screen, or none, it counts as running: Update may report
    // already and an unforced Start does nothing.
    _isStarted = !screen || (screen->State() != UIManager::eState::multiplayerGames &&
                             screen->State() != UIManager::eState::settingsPlayers);
    _isEnded = false;
    GameData::serverApi().GameJoin()->Call(
        [=](const DServerApi& item, int error) {
            if (error != SUCCESS) {
                if (!MustLogOut(error)) onError(error);
                return;
            }
            if (item.ContainsKey("chatMessages")) Zorv::Chat().ParseCommunityMessages(item.GetItem("chatMessages"));
            onSuccess(hostType, id);
        },
        Json::Object{{"key", id}});
}

void GameSession::Start(bool forceStart)
{
    if (_isStarted && !forceStart) return;
    _isEnded = false;
    _isJoined = _isStarted = true;
    Json::Object parameters{{"key", gameID}};
    for (std::size_t i = 0; i < GameManager::players.size(); ++i) {
        const Player& player = *GameManager::players[i];
        // A bot or a player with user id 0 is sent by name, others by id and device: user 42 in
        // the second seat gives playerID_2 = 42 and no playerName_2.
        if (player.ai() || player.userId == 0) {
            parameters.emplace_back(Seat("playerName", i), player.ServerName());
        } else {
            parameters.emplace_back(Seat("playerID", i), player.userId);
            parameters.emplace_back(Seat("playerDeviceID", i), player.deviceId);
        }
        parameters.emplace_back(Seat("playerAvatar", i), AvatarNumber(player));
        parameters.emplace_back(Seat("playerType", i), int(KindOf(player)));
    }
    GameData::serverApi().GameStart()->Call(
        [](const DServerApi&, int error) {
            // The order counts: MustLogOut acts on the error as it tests it, and an error that
            // leaves the match playable must not cancel it.
            if (error != SUCCESS && !MustLogOut(error) && !ZorvErrorCodeUtil::IsGamePlayable(error)) CancelStart(error);
        },
        std::move(parameters));
}

void GameSession::CancelStart(int error)
{
    GameManager::Quit(true, {});
    HandleError(error, true);
}

Json::Object GameSession::Parameters() const
{
    Json::Object parameters{{"key", gameID},
                            {"gameTime", int(std::ceil(GameManager::SequenceGameTime))},
                            {"currentRound", GameManager::currentRound}};
    const std::vector<Player*> ranking = GameManager::GetPlayerRanking();
    for (std::size_t i = 0; i < GameManager::players.size(); ++i) {
        const Player& player = *GameManager::players[i];
        auto add = [&](std::string_view key, Json value) { parameters.emplace_back(Seat(key, i), std::move(value)); };
        if (!player.ai() && player.userId != 0) {
            add("playerID", player.userId);
            add("playerDeviceID", player.deviceId);
        }
        add("playerType", int(KindOf(player)));
        add("playerName", player.ServerName());
        add("playerAvatar", AvatarNumber(player));
        add("playerOnline", player.isOnline());
        add("playerAutomated", player.HasAutomatedAI());
        // Keys get two numbers, face and seat: the first entry of the third player is rolled_1_3.
        for (std::size_t face = 0; face < player.statsDice.size(); ++face)
            add(fmt::format("rolled_{}", face + 1), player.statsDice[face]);
        add("cardsEarned", player.statsCardsEarned);
        add("cardsTraded", player.statsCardsTraded);
        add("timePlayed", Json(player.statsTimePlayed).Write());
        add("turnTimeElapsed", Json(player.statsTurnTimeElapsed).Write());
        add("totalMoves", player.statsMoved);
        add("automatedMoves", player.statsMovedAutomated);
        add("offlineMoves", player.statsMovedOffline);
        add("troopsLost", player.statsLost);
        add("troopsDefeated", player.statsDefeated);
        add("troopsOwned", player.totalUnits());
        add("territoriesOnwed", player.CountriesOwnCount());
        // The place is the index in the ranking plus one; a player missing from a ranking of four
        // would get 5.
        add("position", int(std::ranges::find(ranking, &player) - ranking.begin()) + 1);
    }
    return parameters;
}

void GameSession::Update()
{
    if (!_isStarted || _isEnded || Clock::Game() <= _timeNextUpdate) return;
    // Set before the call, so the next one keeps its distance even if this one fails.
    _timeNextUpdate = Clock::Game() + Config::serverUpdateInterval;
    GameData::serverApi().GameUpdate()->Call([](const DServerApi&, int error) { MustLogOut(error); }, Parameters());
}

void GameSession::End(std::span<Player* const> ranking, Player* winner)
{
    // Only a started match is closed, and clearing the flag at once makes a second End stop here.
    if (!_isStarted) return;
    _isStarted = false;
    _isEnded = true;
    if (gameID.empty()) Log::Error("The match that ends has no record");
    // Before Parameters, so that whatever it tracks is part of the final figures.
    if (winner) winner->TrackMove();
    Json parameters = Parameters();
    // Assigns by key, replacing the places that Parameters took from GetPlayerRanking with those
    // of the ranking passed in.
    for (std::size_t i = 0; i < GameManager::players.size(); ++i)
        parameters[Seat("position", i)] =
            int(std::ranges::find(ranking, GameManager::players[i]) - ranking.begin()) + 1;
    const bool isScenario = GameManager::gameData && GameManager::gameData->IsScenario();
    if (Config::setupGameType() == Config::eGameSetupType::localSingle && !isScenario)
        Settings::SetGamesRequiredForStrangers(Settings::gamesRequiredForStrangers() - 1);
    GameData::serverApi().GameEnd()->Call([](const DServerApi&, int error) { MustLogOut(error); },
                                          parameters.Members());
}

void GameSession::Leave()
{
    // Needs no started match: a player who only joined is signed off too. The flags fall without
    // waiting for the answer, so a second Leave sends nothing.
    if (_isJoined)
        GameData::serverApi().GameLeave()->Call([](const DServerApi&, int error) { MustLogOut(error); },
                                                Json::Object{{"key", gameID}});
    _isJoined = _isStarted = false;
}

void GameSession::ReConnected()
{
    // Sends nothing itself; the flags let Update and End go on with the gameID already held.
    _isEnded = false;
    _isJoined = _isStarted = true;
}

void GameSession::Report(Player& player, int reason, std::string_view details)
{
    GameData::serverApi().GameReport()->Call(Json::Object{{"key", gameID},
                                                          {"user", player.userId},
                                                          {"reason", reason},
                                                          {"details", std::string(details)},
                                                          {"gameStatus", ""}});
}

bool GameSession::MustLogOut(int error)
{
    // False hands the error back to the caller; true means that the message, the end of the match
    // and the log-out have been set going.
    if (!ZorvErrorCodeUtil::IsLogOut(error)) return false;
    HandleError(error, MatchHost::Relay().IsHost());
    // The bool is ignored, so Quit can take this as its callback; the age screen opens when Logout
    // answers, with or without an error.
    auto logout = [](bool) { Zorv::Logout([](const DServerApi&, int) { UIManager::Goto(UIManager::eState::age); }); };
    if (GameManager::game())
        GameManager::Quit(false, logout);
    else
        logout(true);
    return true;
}

void GameSession::HandleError(int errorCode, bool isHost)
{
    struct Message {
        const char* key;
        bool hasCode = true;
    };
    // Codes with a message of their own come first, then bans and suspensions, and last the role:
    // a host reads error_invalidGame, another player that the host left.
    auto find = [&]() -> Message {
        switch (errorCode) {
        case OTHER_RANK_TOO_LOW:
        case OTHER_RANK_TOO_HIGH:
            return {"popup_gameCanceled_otherRankRequirement"};
        case OTHER_UNEXPECTED_DROPOUT_1:
        case OTHER_UNEXPECTED_DROPOUT_2:
            return {"popup_gameCanceled_otherUnexpectedDropout"};
        case OTHER_DUPLICATED_USER_DETECTED_1:
        case OTHER_DUPLICATED_USED_DETECTED_2:
            return {"popup_gameCanceled_otherDuplicatedUser"};
        // The one code in the switch whose message depends on the role.
        case HOST_REMOVED_FROM_GAME:
            return {isHost ? "error_invalidGame" : "popup_gameHostRemovedFromGame"};
        case HOST_CHANGED_DURING_STARTUP:
            return {"popup_gameHostChangedDuringStartup"};
        case AUTOMATCH_PLAYER_NOT_IN_GAME:
            return {"popup_automatchPlayerNotInGame", false};
        case NOT_ENOGUH_HUMAN_PLAYERS:
            return {"popup_gameNotEnoughHumanPlayers", false};
        case FAILED_TO_READY:
            return {"popup_gamePlayerNotConfirmed", false};
        case OTHER_SUSPECTER_COLLUDER:
            return {"popup_gameCanceled_otherSuspectedColluder"};
        case OTHER_BLOCKED_USER_1:
        case OTHER_BLOCKED_USER_2:
            return {"popup_gameCanceled_otherBlockedUser"};
        case OTHER_CHEATER_SUSPECTED:
            return {"popup_gameCanceled_otherSuspectedCheater"};
        }
        if (ZorvErrorCodeUtil::IsBanned(errorCode)) return {"error_userBanned"};
        if (ZorvErrorCodeUtil::IsSuspended(errorCode)) return {"error_userSuspended"};
        if (isHost) return {"error_invalidGame"};
        return {"popup_gameHostLeftBeforeStart", false};
    };
    OverlayScreen* overlay = UIManager::overlay();
    // Without an overlay the player is told nothing, but the callers' own steps go on.
    if (!overlay) return;
    const Message message = find();
    // Messages with hasCode off, such as popup_gameNotEnoughHumanPlayers, get no argument; the
    // others get the code as text.
    overlay->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row(message.key),
                           message.hasCode ? OverlayPopup::Arguments{std::to_string(errorCode)}
                                           : OverlayPopup::Arguments{});
}
