// How a match begins: its record, its set-up, its start, and scenarios.
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "data/DAvatar.h"
#include "data/DMap.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/Log.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchAchievements.h"
#include "match/host/MatchAnalytics.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchSession.h"
#include "match/modes/GameModes.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
// Several set-up types may share a game type: localSingle and localScenario are both SinglePlayer.
// A type that can't host a match is logged and treated as SinglePlayer too.
GameManager::eGameType GameTypeOf(eGameSetupType type)
{
    using enum GameManager::eGameType;
    switch (type) {
    case eGameSetupType::onlineHost:
        return Multiplayer;
    case eGameSetupType::friendsHost:
        return Friends;
    case eGameSetupType::localSingle:
    case eGameSetupType::localScenario:
        return SinglePlayer;
    case eGameSetupType::localGroup:
        return PassPlay;
    case eGameSetupType::automatchHost:
        return Automatch;
    default:
        break;
    }
    Log::Error(fmt::format("Error trying to create a game with invalid type {}", EnumUtil::ToString(type)));
    return SinglePlayer;
}

bool IsHorde(const std::unique_ptr<Player>& seat)
{
    return seat->IsHorde();
}
} // namespace

void GameManager::Create(eGameSetupType type, std::function<void()> onSuccess, std::function<void(int)> onError,
                         std::string gameID, bool forceRestart)
{
    Settings::ClearLastOnlineGame();
    if (gameID.empty()) gameID = Settings::GenerateGameID();
    auto succeed = [onSuccess = std::move(onSuccess)] {
        if (!hasStarted) ClearGameState(); // else the record came late: what is saved is the new match
        if (onSuccess) onSuccess();
    };
    auto fail = [onError = std::move(onError)](int error) {
        if (onError) onError(error);
    };
    // The session gets the bare number, for example 2 for friendsHost, so the numbers in eGameType
    // must not be shifted.
    MatchHost::Session().Create(int(GameTypeOf(type)), gameID, std::move(succeed), std::move(fail), forceRestart);
}

void GameManager::Join(int hostType, const std::string& gameID, bool isUnderWay,
                       std::function<void(int, std::string)> onSuccess, std::function<void(int)> onError)
{
    auto fail = [onError = std::move(onError)](int error) {
        // The relay hears of the error before the caller does, and also when the caller gave no
        // callback.
        MatchHost::Relay().OnJoinError(error);
        if (onError) onError(error);
    };
    MatchHost::Session().Join(hostType, gameID, isUnderWay, std::move(onSuccess), std::move(fail));
}

bool GameManager::Setup(bool doShuffle, Seats seats)
{
    const bool isMode = gameMode >= eGameMode::WorldDomination && gameMode <= lastPlayedMode;
    // The horde needs a seat but is no opponent by this count: one person and the horde are two
    // seats with one living, and are refused. Against maxPlayers the horde does count.
    const auto living = seats.size() - std::size_t(std::ranges::count_if(seats, IsHorde));
    // All conditions are checked before anything of the former match is touched. Loading the map
    // stands last, so it is tried only when the rest is in order.
    if (!isMode || living < 2 || seats.size() > std::size_t(Config::maxPlayers) || !MapManager::Load()) {
        Log::Error(fmt::format("A match can't be set up | Mode: {} | Players: {} | Map: {}",
                               EnumUtil::ToString(gameMode), living,
                               MapManager::MapData() ? MapManager::MapData()->id : ""));
        return false;
    }
    for (const auto& seat : seats) seat->ForgetMatch();
    if (doShuffle) ZorvRandom::Shuffle(seats);
    // Has to follow the shuffle, which could put the horde anywhere. It trades places with the
    // first seat: A, B, horde becomes horde, B, A.
    if (gameMode == eGameMode::ZombieApocalypse)
        if (auto horde = std::ranges::find_if(seats, IsHorde); horde != seats.end()) std::swap(seats.front(), *horde);

    currentRound = -1;
    hasStarted = false;
    SetupBasics(MapManager::Map()->Territories(), std::move(seats));
    // Needs the control and the seats that SetupBasics has just put in place.
    game()->SetPlayer(game()->GetStartPlayer(), false);
    if (isAutoSetup)
        game()->StartAutoSetup();
    else
        game()->SetupPlayerUnits();

    UpdateState();
    MatchHost::Achievements().AddItem("a_sameMap10", MapManager::MapData()->id);
    MatchHost::Achievements().Increment("a_playGames100");
    if (Config::SetupIsOnline()) MatchHost::Achievements().Increment("a_playMPgame");
    return true;
}

void GameManager::SetupBasics(std::span<Territory* const> countries, Seats seats)
{
    ResetSequence();
    gameStateType = eGameStateType::None;
    MapManager::Clear(true);
    InitializeMode();
    // From here on game() is used without a check, so gameMode must be one that has a control.
    // Setup checks its range beforehand.
    InitializeControl(countries);
    // Left to the host, so that the devices of one match don't each choose portals and blocked
    // territories of their own.
    if (MatchHost::Relay().IsHost()) {
        game()->SetupPortalTerritories();
        game()->SetupBlockedTerritories();
    }
    SetSeats(std::move(seats));
    // A series of debug battles keeps its tracking from one match to the next.
    const bool isDebugBattle = MatchHost::debug.isAIBattle && MatchHost::debug.aiBattleCount >= 1;
    for (Player* player : players) {
        if (!isDebugBattle) player->ResetTracking();
        player->SetOriginalCapital(nullptr);
        if (player->userId && player->userId == MatchHost::Account().UserID())
            if (const DAvatar* avatar = GameData::avatars().Item(player->avatarID))
                MatchHost::Achievements().AddUniqueItem("a_playDifferentAvatar5", IntUtil::ToString(avatar->uid));
    }
    UpdateState();
    ResetGameAchievements();
}

void GameManager::Start()
{
    // Must come before CheckRapidRoundRules: resetting the tracking later would wipe out the card
    // that is counted there.
    ResetPlayers();
    if (isAutoSetup && MatchHost::Relay().IsHost()) game()->OnAutoSetupComplete();
    CheckRapidRoundRules();
    GameStarted();
    // The turn begins last, when hasStarted is set and the cards are dealt.
    game()->SetPlayer(game()->player(), true);
}

void GameManager::GameStarted()
{
    hasStarted = true;
    if (gameStateType == eGameStateType::OfflineRestore && game()) game()->GoOn();
    UpdateState();
    // Comes after UpdateState, which may have found the match over; in that case SaveGameState
    // writes nothing.
    SaveOffline();
}

void GameManager::CheckRapidRoundRules()
{
    if (gameMode != eGameMode::RapidRound || !MatchHost::Relay().IsHost()) return;
    for (Player* player : players) {
        // The pool may have no card to give. That player then goes without, and the others still
        // get their draw.
        std::optional<Card> card = game()->cards().CardsPool().Draw();
        if (!card) continue;
        player->cards.push_back(*card);
        player->TrackCardEarned(1);
    }
    // Online the relay passes on the new hands; offline updating this device is enough.
    if (Config::SetupIsOnline())
        MatchHost::Relay().RefreshPlayers();
    else
        UpdateState();
}

void GameManager::ResetPlayers()
{
    for (Player* player : players) {
        player->SetOriginalCapital(nullptr);
        player->isQuit = player->isSpectator = false;
        player->ResetTracking();
        player->statsMovedAutomated = player->statsMovedOffline = 0;
        player->ResetTimeInactive();
    }
}

void GameManager::ResetGameAchievements()
{
    for (const char* achievement : {"a_beat5AIsecret", "a_beat5AIcapitals", "a_beat5expertAIclassic",
                                    "a_beat5expertAIfrance", "a_beat5expertAIpirate"})
        MatchHost::Achievements().SetValue(achievement, 0);
    // The last match may have been left in the middle of a turn, this one may have been saved there.
    const int conquered = game()->isDevicePlayer() ? int(game()->player()->countriesConquered.size()) : 0;
    // A match restored on this player's turn after 3 conquests starts these counters at 3. On
    // anybody else's turn they start at 0.
    for (const char* achievement : GameControl::conquestAchievements)
        MatchHost::Achievements().SetValue(achievement, conquered);
}

// Scenarios

void GameManager::StartScenario(const DScenario* scenario)
{
    constexpr double welcomeDelay = 0.25, readyDelay = 1;
    if (!scenario) return;
    MapManager::Clear(true);
    gameData = scenario;
    // A refused text ends the start here, with the board cleared, gameData set to the scenario and
    // no match.
    if (!LoadGameState(scenario->gameState, eGameStateType::Scenario, scenario->reorganisePlayers)) return;
    MatchHost::MapFeedback().Show();
    // Set after loading, because LoadGameState may itself switch the type to localSingle.
    Config::SetSetupGameType(eGameSetupType::localScenario);
    if (players.empty()) return;
    TakeScenarioSeat(*scenario);
    UpdateState();

    // The tutorial brings its own welcome, so it returns before the getReady announcement.
    if (scenario->IsTutorial()) {
        MatchHost::Popups().ResetTutorial();
        MatchHost::Popups().ShowTutorial("tutorial_welcome", welcomeDelay);
        MatchHost::Analytics().SendEvent("TutorialStart");
        return;
    }
    // The callback uses game() without a check, which is why the delay is tied to the control and
    // not left free.
    Delay(*game(), readyDelay,
          [] { MatchHost::Announcements().Open(MatchAnnouncements::Type::getReady, game()->player()); });
}

// The player of this device sits down where the scenario has a place for a person.
void GameManager::TakeScenarioSeat(const DScenario& scenario)
{
    auto found = std::ranges::find(players, "P", &Player::Name);
    // Without a seat of that name the first one is taken; StartScenario has made sure that there
    // is one.
    Player& own = found == players.end() ? *players.front() : **found;
    own.ClearAI();
    own.SetupHuman(true);
    own.hasGoldName = true;

    const std::string color = MatchHost::Account().ColorID();
    // The scenario's colors stay when it insists on them or the account has none.
    if (scenario.forceColor || color.empty()) return;
    auto other = std::ranges::find(players, color, &Player::colorID);
    // Swaps colors so that no two seats share one: if the own seat is red, the account wants blue
    // and another seat has it, that seat turns red. If the own seat already has the color, nothing
    // changes.
    if (other != players.end()) (*other)->colorID = own.colorID;
    own.colorID = color;
}
