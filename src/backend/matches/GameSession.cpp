/*
 * Keeps the backend's record in step with the match on this device. Create or Join sets the
 * match's id and flags, Start sends who sits where, Update sends the standing at intervals, and
 * End sends the result. The inherited flags isJoined, isStarted and isEnded decide which of these
 * still do anything. Errors go through MustLogOut first, which ends the match and the login when
 * the backend demands it. If the room has made this device its host but the record disagrees,
 * TakeControl claims the record. Signed out, Start, Update, End and Leave send nothing.
 */
#include "backend/matches/GameSession.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvChat.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/DTranslation.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/MatchSettings.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAnalytics.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/players/Player.h"
#include "match/state/GameState.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace {
constexpr double longestWait = 5; // seconds for the record of a match on this device
constexpr int inactiveAvatar = 2;

enum class WirePlayer { Person = 1, AI = 2 };

int AvatarNumber(const Player& player)
{
    // Sent one higher than the uid: uid 4 goes out as 5.
    return DAvatar::GetAvatar(player.avatarID, true)->uid + 1;
}

WirePlayer KindOf(const Player& player)
{
    return player.ai() ? WirePlayer::AI : WirePlayer::Person;
}

std::string Seat(std::string_view key, std::size_t place)
{
    // Seats count from 1 in the keys: place 0 with "playerName" becomes "playerName_1".
    return fmt::format("{}_{}", key, place + 1);
}

int PlaceIn(std::span<Player* const> ranking, const Player& player)
{
    // Places count from 1. A player missing from the ranking comes after the last one: with four
    // ranked, the answer is 5.
    return int(std::ranges::find(ranking, &player) - ranking.begin()) + 1;
}

// The room has a new host, but the record doesn't know it yet.
bool IsOfFormerHost(int error)
{
    return (error == WRONG_HOST_1 || error == WRONG_HOST_2) && MatchHost::Relay().IsHost();
}

std::string RatingId(int filter)
{
    // A filter that matches no rating is sent as an empty id.
    const DPlayerRating* rating = DPlayerRating::GetRatingFromFilter(filter);
    return rating ? std::string(rating->id) : "";
}
} // namespace

Event<int, bool> GameSession::Refused;
Event<int> GameSession::WithoutRecord;
Event<> GameSession::LoggedOut;
Event<> GameSession::Hosted;

void GameSession::Create(int gameType, const std::string& id, std::function<void()> onSuccess,
                         std::function<void(int)> onError, bool forceRestart)
{
    using Game = GameManager;
    const MapInfo* map = MapManager::MapData() ? MapsInfo::GetMapInfo(MapManager::MapData()->id) : nullptr;
    // Nothing is recorded without a match and a known map, or when one has already started and no
    // restart is forced. The caller still goes on, and the former id and flags stay untouched.
    if ((isStarted && !forceRestart) || !Game::gameData || !map) return onSuccess();
    gameID = id;
    isEnded = isStarted = false;
    isJoined = true;
    const bool isLocal = Config::SetupIsLocal();
    // The id and flags are set by now, so a match on this device can start and end without an
    // account.
    if (isLocal && !Zorv::IsLoggedIn()) return onSuccess();

    // Whichever comes first: the answer or, on this device, the end of patience.
    const int number = ++_creation;
    // Shared by the answer and the timer below. Whichever sets it to false first may call back, so
    // the caller hears at most once.
    auto isOpen = std::make_shared<bool>(true);
    auto answer = [=, this](const DServerApi& item, int error) {
        // Stands before the check of the flag: an answer that comes after the five seconds still
        // reaches OnGameCreated, unless a newer creation has begun.
        if (error == SUCCESS && number == _creation) OnGameCreated(item);
        // The exchange runs first, so an answer that is dropped for another reason also closes the
        // flag and keeps the timer quiet.
        if (!std::exchange(*isOpen, false) || number != _creation || error == SESSION_INACTIVE) return;
        // Some errors leave the match playable. Of these, WithoutRecord tells the player about
        // those that don't come from being offline.
        if (error == SUCCESS || ZorvErrorCodeUtil::IsGamePlayable(error)) {
            if (error != SUCCESS && !ZorvErrorCodeUtil::IsOffline(error)) WithoutRecord.Raise(error);
            onSuccess();
        } else if (!MustLogOut(error)) {
            onError(error);
        }
    };
    // A scenario is sent as type 1 whatever the game type; otherwise the type goes out one higher,
    // so 2 becomes 3. The mode, AI level, troop limit and portals are shifted by one in the same
    // way.
    const bool isScenario = Game::gameData->IsScenario();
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
    // The flag is already false if the call answered at once, and then no timer is needed. Online
    // matches get no timer, so their callers wait for the answer itself.
    if (isLocal && *isOpen)
        Delay(longestWait, [=, this] {
            // After a newer Create the number differs, and the old timer calls nobody.
            if (std::exchange(*isOpen, false) && number == _creation) onSuccess();
        });
}

void GameSession::OnGameCreated(const DServerApi& item) const
{
    if (item.ContainsKey("chatMessages")) Zorv::Chat().ParseCommunityMessages(item.GetItem("chatMessages"));
    MatchRelay& relay = MatchHost::Relay();
    // The chat above is for everybody, but only the host's relay takes over the room's data.
    if (!relay.IsHost()) return;
    relay.SetRoomAvailable();
    if (item.HasItem<std::string>("shareKey")) relay.SetShareKey(item.GetItem<std::string>("shareKey"));
    if (item.HasItem<std::string>("ip")) relay.SetIp(item.GetItem<std::string>("ip"));
    // Raised last, so that listeners find the share key and the ip already set on the relay, if
    // the answer had them.
    Hosted.Raise();
}

void GameSession::Join(int hostType, const std::string& id, bool isUnderWay,
                       std::function<void(int, std::string)> onSuccess, std::function<void(int)> onError)
{
    gameID = id;
    // Set before the answer comes, so a Leave in the meantime already tells the backend.
    isJoined = true;
    // For a match that is under way, Update and End work without a call of Start.
    isStarted = isUnderWay;
    isEnded = false;
    GameData::serverApi().GameJoin()->Call(
        [=, this](const DServerApi& item, int error) {
            if (error != SUCCESS) {
                if (!MustLogOut(error)) onError(error);
                return;
            }
            if (item.ContainsKey("chatMessages")) Zorv::Chat().ParseCommunityMessages(item.GetItem("chatMessages"));
            Zorv::Invites().MarkGameInviteAsRead(id); // also of who came by another way
            onSuccess(hostType, id);
        },
        Json::Object{{"key", id}});
}

void GameSession::Call(const DServerApi& operation, Json::Object parameters, std::function<void(int)> onError)
{
    // Signed out, nothing is sent and onError isn't called.
    if (!Zorv::IsLoggedIn()) return;
    operation.Call(
        [=, this](const DServerApi&, int error) {
            // An error that logs the player out is dealt with by MustLogOut and doesn't reach
            // onError.
            if (error != SUCCESS && !MustLogOut(error) && onError) onError(error);
        },
        std::move(parameters));
}

void GameSession::Start(bool forceStart, std::span<Player* const> inactivePlayers)
{
    // A repeated call sends nothing unless forced, so the seats aren't reported twice by accident.
    if (isStarted && !forceStart) return;
    isEnded = false;
    isJoined = isStarted = true;
    Json::Object parameters{{"key", gameID}};
    std::vector<std::string> inactiveNames;
    for (std::size_t i = 0; i < GameManager::players.size(); ++i) {
        const Player& player = *GameManager::players[i];
        // Only people can be turned into AI players here; a listed player who is one already is
        // sent as usual.
        const bool isInactive = !player.ai() && std::ranges::find(inactivePlayers, &player) != inactivePlayers.end();
        if (isInactive) inactiveNames.push_back(player.ServerName());
        // A seat is named by id and device only for an active person with an account. AI players,
        // people without an account and inactive ones go by their name, so the record doesn't tie
        // the seat to an account.
        if (isInactive || player.ai() || player.userId == 0) {
            parameters.emplace_back(Seat("playerName", i), player.ServerName());
        } else {
            parameters.emplace_back(Seat("playerID", i), player.userId);
            parameters.emplace_back(Seat("playerDeviceID", i), player.deviceId);
        }
        parameters.emplace_back(Seat("playerAvatar", i), isInactive ? inactiveAvatar : AvatarNumber(player));
        parameters.emplace_back(Seat("playerType", i), int(isInactive ? WirePlayer::AI : KindOf(player)));
    }
    if (!inactiveNames.empty() && MatchHost::Relay().IsConnected())
        MatchHost::Relay().ShowTurnedIntoAIMessage(inactiveNames);
    // Without an account the start is tracked at once; with one, only after the backend has
    // accepted it.
    if (!Zorv::IsLoggedIn()) return TrackGameStart();
    GameData::serverApi().GameStart()->Call(
        [this](const DServerApi&, int error) { error == SUCCESS ? TrackGameStart() : OnStartRefused(error); },
        std::move(parameters));
}

void GameSession::OnStartRefused(int error)
{
    // The room is cancelled first, because MustLogOut then quits the match. In the other branch
    // the match is quit without a logout and the error is raised for a host. An inactive session
    // or a playable error changes nothing, and the match goes on.
    if (ZorvErrorCodeUtil::IsLogOut(error)) {
        MatchHost::Relay().CancelOnlineGame(HOST_REMOVED_FROM_GAME);
        MustLogOut(error);
    } else if (error != SESSION_INACTIVE && !ZorvErrorCodeUtil::IsGamePlayable(error)) {
        MatchHost::Relay().CancelOnlineGame(error);
        GameManager::Quit(true, {});
        HandleError(error, true);
    }
}

Json::Object GameSession::Parameters() const
{
    // Times are rounded up to whole seconds: 61.2 is sent as 62.
    Json::Object parameters{{"key", gameID},
                            {"gameTime", int(std::ceil(GameManager::SequenceGameTime))},
                            {"currentRound", GameManager::currentRound}};
    const std::vector<Player*> ranking = GameManager::GetPlayerRanking();
    auto seconds = [](float time) { return std::to_string(int(std::ceil(time))); };
    for (std::size_t i = 0; i < GameManager::players.size(); ++i) {
        const Player& player = *GameManager::players[i];
        auto add = [&](std::string_view key, Json value) { parameters.emplace_back(Seat(key, i), std::move(value)); };
        // The seat still gets its type, name and statistics below when there is no account to
        // name.
        if (!player.ai() && player.userId != 0) {
            add("playerID", player.userId);
            add("playerDeviceID", player.deviceId);
        }
        add("playerType", int(KindOf(player)));
        add("playerName", player.ServerName());
        add("playerAvatar", AvatarNumber(player));
        add("playerOnline", player.isOnline());
        add("playerAutomated", player.HasAutomatedAI());
        // The face comes before the seat in the key: threes rolled by the second player go into
        // "rolled_3_2".
        for (std::size_t face = 0; face < player.statsDice.size(); ++face)
            add(fmt::format("rolled_{}", face + 1), player.statsDice[face]);
        add("cardsEarned", player.statsCardsEarned);
        add("cardsTraded", player.statsCardsTraded);
        add("timePlayed", seconds(player.statsTimePlayed));
        add("turnTimeElapsed", seconds(player.statsTurnTimeElapsed));
        add("totalMoves", player.statsMoved);
        add("automatedMoves", player.statsMovedAutomated);
        add("offlineMoves", player.statsMovedOffline);
        add("troopsLost", player.statsLost);
        add("troopsDefeated", player.statsDefeated);
        add("troopsOwned", player.totalUnits());
        add("territoriesOnwed", player.CountriesOwnCount());
        // The place at this moment; End puts the final one over it.
        add("position", PlaceIn(ranking, player));
    }
    return parameters;
}

void GameSession::Update()
{
    if (!isStarted || isEnded || Clock::Game() <= _timeNextUpdate) return;
    // Moved on before the call is answered, so a failed update also waits for the next interval.
    // With an interval of 10, an update at 25 allows the next one after 35.
    _timeNextUpdate = Clock::Game() + Config::serverUpdateInterval;
    Call(*GameData::serverApi().GameUpdate(), Parameters(), [this](int error) {
        // Takes over the record without sending this standing again; the next update brings a
        // newer one.
        if (IsOfFormerHost(error)) TakeControl({});
    });
}

void GameSession::End(std::span<Player* const> ranking, Player* winner)
{
    // Only a started match can end, so a second call sends no second result.
    if (!isStarted) return;
    isStarted = false;
    isEnded = true;
    if (gameID.empty() && Zorv::IsLoggedIn()) Log::Error("The match that ends has no record");
    // Stands before Parameters, so that whatever this changes in the winner's statistics still
    // gets into the result.
    if (winner) winner->TrackMove();
    Json parameters = Parameters();
    // Replaces the places that Parameters worked out with those of the ranking that was passed in.
    for (std::size_t i = 0; i < GameManager::players.size(); ++i)
        parameters[Seat("position", i)] = PlaceIn(ranking, *GameManager::players[i]);
    const bool isScenario = GameManager::gameData && GameManager::gameData->IsScenario();
    if (MatchSettings::isTutorialGame()) Zorv::SetHasCompletedTutorial(true);
    if (Config::setupGameType() == Config::eGameSetupType::localSingle && !isScenario)
        Settings::SetGamesRequiredForStrangers(Settings::gamesRequiredForStrangers() - 1);
    if (Zorv::IsLoggedIn()) Close(parameters.Members());
    // Decided by the first place alone; an empty ranking counts as lost.
    const bool isWon = !ranking.empty() && ranking.front()->userId == Zorv::UserID();
    if (Platform::SupportsFirebase()) MatchHost::Analytics().SendEvent(isWon ? "GameWin" : "GameLose");
}

void GameSession::Close(const Json::Object& result)
{
    GameData::serverApi().GameEnd()->Call(
        [this, result](const DServerApi&, int error) {
            if (error == SUCCESS) return Zorv::RefreshUserInfo({}); // home shows what the match has earned
            // Once the record is taken over, the same result is sent again, which is why the
            // callback keeps its own copy. If taking over fails, it isn't sent again.
            if (IsOfFormerHost(error)) return TakeControl([this, result] { Close(result); });
            MustLogOut(error);
        },
        result);
}

void GameSession::Leave()
{
    if (isJoined) Call(*GameData::serverApi().GameLeave(), {{"key", gameID}});
    // A second call then has nothing to leave and sends nothing. isEnded is left as it is.
    isJoined = isStarted = false;
}

void GameSession::ChangeHost()
{
    const MatchRelay& relay = MatchHost::Relay();
    // The record is claimed only while the match's screen is current and players aren't being
    // waited for. Results that are being processed also prevent it; if End then meets the wrong
    // host, Close claims the record itself.
    if (!MatchHost::Screen().IsCurrent() || MatchHost::Announcements().IsWaitingForPlayers()) return;
    if (relay.IsConnected() && relay.IsJoined() && !GameManager::isProcessingResults) TakeControl({});
}

void GameSession::TakeControl(std::function<void()> then)
{
    GameData::serverApi().GameTakeControl()->Call(
        [this, then = std::move(then)](const DServerApi&, int error) {
            // The follow-up runs only when the record has been taken over; after an error it is
            // dropped.
            if (error != SUCCESS) return void(MustLogOut(error));
            MatchHost::Relay().SendActivityTimes();
            if (then) then();
        },
        Json::List{MatchHost::Relay().Room()});
}

void GameSession::ReConnected()
{
    // Sets the same flags as Start but sends nothing, so Update and End work again for the running
    // match.
    isEnded = false;
    isJoined = isStarted = true;
    if (GameControl* game = GameManager::game()) game->cards().SetIsForcingCardTrade(false);
}

void GameSession::Report(Player& player, int reason, std::string_view details, std::function<void(int)> then)
{
    auto answer = [this, then = std::move(then)](int error) {
        // Called before MustLogOut, which may quit the match, so whoever reported hears the
        // outcome in either case.
        if (then) then(error);
        MustLogOut(error);
    };
    // Without an account nothing is sent, but the caller still gets an answer, at once and with
    // this error.
    if (!Zorv::IsLoggedIn()) return answer(ZORV_NOT_LOGGED_IN);
    GameData::serverApi().GameReport()->Call([answer](const DServerApi&, int error) { answer(error); },
                                             {{"key", gameID},
                                              {"user", player.userId},
                                              {"reason", reason},
                                              {"details", std::string(details)},
                                              {"gameStatus", GameState::complete()}});
}

void GameSession::TrackGameStart()
{
    using Game = GameManager;
    MatchAnalytics& analytics = MatchHost::Analytics();
    if (!analytics.IsAvailable() || !Game::gameData) return;
    const MapInfo* map = MapManager::MapData() ? MapsInfo::GetMapInfo(MapManager::MapData()->id) : nullptr;
    auto flag = [](bool value) { return std::string(value ? "true" : "false"); };
    // Keeps a setting that is switched off apart from one that doesn't apply.
    auto ifOnline = [&](bool isOnline, bool value) { return isOnline ? flag(value) : "Not Online"; };
    MatchAnalytics::Parameters parameters = {
        {"GameID", std::string(Game::gameData->id)},
        {"Config", EnumUtil::ToString(Config::setupGameType())},
        {"MapName", map ? map->GetName(DTranslation::language) : "Unknown"},
        {"Owned", flag(Game::gameData->IsOwned())},
        {"GameMode", EnumUtil::ToString(Game::gameMode)},
        {"DiceRolls", EnumUtil::ToString(Game::diceRolls)},
        {"AIDifficulty", EnumUtil::ToString(Game::botDifficulty)},
        {"TurnTimer", EnumUtil::ToString(Game::turnTime)},
        {"AutoSetup", flag(Game::isAutoSetup)},
        {"FixedCards", flag(Game::isFixedCardValues)},
        {"FogOfWar", flag(Game::isFogOfWar)},
        {"Blockers", flag(Game::isBlockers)},
    };
    if (Config::FeaturePortals()) parameters.emplace_back("Portals", EnumUtil::ToString(Game::portals));
    if (Config::FeatureMaxTroops()) parameters.emplace_back("MaxTroops", EnumUtil::ToString(Game::maxTroops));
    parameters.emplace_back("Alliance", ifOnline(Config::SetupIsOnline(), Game::isAlliance));
    // Matches among friends also give "Not Online" here, though Alliance has a real value for them
    // when they are online.
    parameters.emplace_back("Ranked", ifOnline(Config::SetupIsOnline() && !Config::SetupIsFriends(), Game::isRanked));
    parameters.emplace_back("PlayerCount", std::to_string(Game::PlayerCount()));
    parameters.emplace_back("HumanPlayerCount", std::to_string(Game::HumanPlayerCount()));
    analytics.SendEvent("GameStart", parameters);
}

bool GameSession::MustLogOut(int error)
{
    if (!ZorvErrorCodeUtil::IsLogOut(error)) return false;
    // Listeners learn of the error before the match is quit and the logout begins. LoggedOut
    // follows only when the logout has been answered, with or without an error.
    HandleError(error, MatchHost::Relay().IsHost());
    // Takes a bool that it ignores, so that it can be handed to Quit as well as called directly.
    auto logout = [](bool) { Zorv::Logout([](const DServerApi&, int) { LoggedOut.Raise(); }); };
    // A running match is quit first and gets the logout as its callback; without one the logout
    // begins at once.
    if (GameManager::game())
        GameManager::Quit(false, logout);
    else
        logout(true);
    return true;
}

void GameSession::HandleError(int errorCode, bool isHost)
{
    Refused.Raise(errorCode, isHost);
}
