/*
 * Keeps the state of the match and its options, and builds, clears and queries them. TheMatch()
 * owns the seats, the mode and the control, while players points to the same seats in turn order;
 * ArrangeSeats keeps the two lists in step. InitializeMode and InitializeControl both choose by
 * gameMode, so it has to be set before them. After a change of the board UpdateState first looks
 * for the end of the match, then refreshes the screen and may force a card trade. ClearGame drops
 * the control but leaves the seats and the mode.
 */
#include "match/GameManager.h"
#include "core/settings/Config.h"
#include "core/values/ArrayUtil.h"
#include "data/GameData.h"
#include "dice/gameRandom/ToolsRandom.h"
#include "engine/base/Clock.h"
#include "match/MatchHost.h"
#include "match/board/MapInfo.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchTroopTray.h"
#include "match/modes/CapitalGameControl.h"
#include "match/modes/ClassicGameControl.h"
#include "match/modes/GameModes.h"
#include "match/modes/SpeedyGameControl.h"
#include "match/modes/ZombieGameControl.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>

eGameMode GameManager::gameMode;
AI::Difficulty GameManager::botDifficulty;
eTurnTime GameManager::turnTime;
bool GameManager::isAutoSetup, GameManager::isFortifyOnce, GameManager::isFixedCardValues, GameManager::isFogOfWar,
    GameManager::isBlockers, GameManager::isAlliance, GameManager::isRanked;
int GameManager::minimumRank, GameManager::maximumRank;
eDiceRoll GameManager::diceRolls;
eMaxTroops GameManager::maxTroops;
ePortals GameManager::portals;
std::string GameManager::multiplayerVersion;
int GameManager::roundLimit;
int GameManager::currentRound;
bool GameManager::isProcessingResults, GameManager::delayedHighlights, GameManager::hasStarted, GameManager::hasEnded;
GameManager::eGameStateType GameManager::gameStateType;
std::string GameManager::gameStateSetup, GameManager::gameStatePlayers, GameManager::gameStateSelection;
std::vector<Player*> GameManager::players;
const DGame* GameManager::gameData;
float GameManager::SequenceGameTime;
Ref<Player> GameManager::winner;
std::function<void(bool)> GameManager::onConfirmQuit;

namespace {
void LeaveBoard(const Player& seat)
{
    if (Map* map = MapManager::Map())
        for (Territory* territory : map->Territories()) territory->Forget(seat);
}

// Takes a seat out of all that the match remembers.
void ForgetSeat(Player& seat)
{
    seat.ClearAI();
    LeaveBoard(seat);
    if (GameControl* game = GameManager::game()) game->Forget(seat);
    // ArrangeSeats has put the new order into players before it calls this, so the seats that stay
    // are the ones told to forget.
    for (Player* player : GameManager::players) player->Forget(seat);
}

struct Match {
    GameManager::Seats seats;
    std::unique_ptr<BaseMode> mode;
    std::unique_ptr<GameControl> game;
    bool isPaused = false, isCutOff = false;
    int sequenceCallID = 0;
};

// Lives until the very end: seats and their AI players need the rest of the program to go.
Match& TheMatch()
{
    static Match& match = *new Match;
    return match;
}
} // namespace

void GameManager::Init()
{
    // The match goes while its seats still exist: ClearGame stops their AI players, and only then
    // does SetSeats free them.
    ClearGame();
    SetSeats({});
    TheMatch().mode.reset();
    ResetSequence();
    SetIsPaused(false);

    gameMode = eGameMode::WorldDomination;
    botDifficulty = AI::Difficulty::medium;
    turnTime = eTurnTime::Seconds60;
    isAutoSetup = isFortifyOnce = isFixedCardValues = isRanked = true;
    isFogOfWar = isBlockers = isAlliance = false;
    minimumRank = maximumRank = 0;
    diceRolls = eDiceRoll::BalancedBlitz;
    maxTroops = eMaxTroops::Unlimited;
    portals = ePortals::Off;
    roundLimit = 5;
    currentRound = -1;
    ForgetEnd();
    onConfirmQuit = nullptr;
    gameStateType = eGameStateType::None;
    gameData = GameData::custom().custom_classic();
    for (std::string* text : {&multiplayerVersion, &gameStateSetup, &gameStatePlayers, &gameStateSelection})
        text->clear();
}

GameControl* GameManager::game()
{
    return TheMatch().game.get();
}

BaseMode* GameManager::mode()
{
    return TheMatch().mode.get();
}

void GameManager::SetSeats(Seats seats)
{
    std::vector<Player*> order;
    // The raw pointers are collected before the owners move on. Moving a unique_ptr doesn't move
    // its Player, so they stay valid.
    for (const auto& seat : seats) order.push_back(seat.get());
    ArrangeSeats(std::move(order), std::move(seats));
}

// Every pointer in the order must belong to a former seat or to an added one, as players itself
// owns nothing. With A and B seated, the order C, A and C added, the owners become A, B, C; B is
// not in the order, so it is forgotten and freed.
void GameManager::ArrangeSeats(std::vector<Player*> order, Seats added)
{
    players = std::move(order);
    Seats& seats = TheMatch().seats;
    std::ranges::move(added, std::back_inserter(seats));
    auto gone =
        std::ranges::partition(seats, [](const auto& seat) { return ArrayUtil::Contains(players, seat.get()); });
    // Seats are forgotten before the erase frees them, since territories, the control and the
    // other players may still refer to them.
    for (const auto& seat : gone) ForgetSeat(*seat);
    seats.erase(gone.begin(), gone.end());
}

GameManager::Seats GameManager::TakeSeats()
{
    ClearGame();
    // Unlike ForgetSeat this doesn't clear the AI, so a seat takes it along into the next match.
    for (const Player* player : players) LeaveBoard(*player);
    players.clear();
    return std::exchange(TheMatch().seats, {});
}

void GameManager::ForgetEnd()
{
    isProcessingResults = hasEnded = false;
    winner = nullptr;
}

void GameManager::ResetSequence()
{
    TheMatch().sequenceCallID = 0;
    SequenceGameTime = 0;
}

void GameManager::ForgetBoard()
{
    ClearGame();
    for (Player* player : players) player->ForgetBoard();
    Territory::activeCountries.clear();
}

// Works without a match too: then just the flags, the tray and the announcements are reset, so
// callers may call it twice.
void GameManager::ClearGame()
{
    delayedHighlights = hasStarted = hasEnded = false;
    SetIsCutOff(false);
    // The AI players are stopped while the control still exists; it is freed further down.
    if (GameControl* game = GameManager::game()) {
        game->cards().EndForceTradeCards();
        for (Player* player : players) {
            if (AI* ai = player->currentAI()) {
                ai->StopAction();
                ai->SetFastForward(false);
            }
            player->countriesConquered.clear();
        }
    }
    if (MatchHost::Screen().IsCurrent()) MatchHost::TroopTray().ForceClose();
    TheMatch().game.reset();
    MatchHost::Announcements().Reset();
}

void GameManager::InitializeMode()
{
    // Assigning frees the former mode. A gameMode without a case leaves the former one in place,
    // here and for the control below.
    std::unique_ptr<BaseMode>& mode = TheMatch().mode;
    switch (gameMode) {
    case eGameMode::WorldDomination:
        mode = std::make_unique<WorldDominationMode>();
        break;
    case eGameMode::RapidRound:
        mode = std::make_unique<RapidRoundMode>();
        break;
    case eGameMode::RapidPercentage:
        mode = std::make_unique<RapidPercentageMode>();
        break;
    case eGameMode::ZombieApocalypse:
        mode = std::make_unique<ZombieMode>();
        break;
    case eGameMode::CapitalConquest:
        mode = std::make_unique<CapitalMode>();
        break;
    case eGameMode::Speedy:
        mode = std::make_unique<SpeedyMode>();
        break;
    default:
        break; // nobody plays the others
    }
}

void GameManager::InitializeControl(std::span<Territory* const> countries)
{
    ForgetEnd();
    MatchHost::Announcements().Freeze();
    std::unique_ptr<GameControl>& game = TheMatch().game;
    switch (gameMode) {
    case eGameMode::WorldDomination:
    case eGameMode::RapidRound:
    case eGameMode::RapidPercentage:
        game = std::make_unique<ClassicGameControl>(countries);
        break;
    case eGameMode::ZombieApocalypse:
        game = std::make_unique<ZombieGameControl>(countries);
        break;
    case eGameMode::CapitalConquest:
        game = std::make_unique<CapitalGameControl>(countries);
        break;
    case eGameMode::Speedy:
        game = std::make_unique<SpeedyGameControl>(countries);
        break;
    default:
        break;
    }
}

void GameManager::UpdateState()
{
    if (!game() || !game()->player()) return;
    const Player* own = game()->devicePlayer();
    const MatchRelay& relay = MatchHost::Relay();
    // The host, a device that plays alone and the device on turn look for the end. So does a
    // device whose own player has no land left, which is how that player hears of the loss.
    if (relay.IsHost() || relay.IsAlone() || game()->isDevicePlayer() || (own && !own->CountriesOwnCount()))
        CheckGameOver();
    // The match is looked up again because the check above can run its whole end. An open troop
    // tray puts off the refresh and with it the card trade.
    if (!game() || MatchHost::TroopTray().IsOpen()) return;
    if (MatchHost::Screen().Refresh()) ForceCardTrade();
}

void GameManager::ForceCardTrade()
{
    const bool isOver = hasEnded || (Config::SetupIsOnline() && !MatchHost::Relay().KnowsMatch()); // or may be
    if (!game() || isOver || !game()->isDevicePlayer() || game()->mode() == GameControl::eMode::deploy) return;
    GameControlCards& cards = game()->cards();
    if (!game()->player()->HasFullHand() || cards.IsForcingCardTrade()) return;
    // Raised before the mode changes and the screen updates, so a call that comes back here
    // meanwhile returns at once. EndForceTradeCards lowers it again.
    cards.SetIsForcingCardTrade(true);
    cards.StartForceTradeCards();
    cards.CheckForceTradeCards();
}

bool GameManager::isPaused()
{
    return TheMatch().isPaused || TheMatch().isCutOff;
}

void GameManager::SetIsPaused(bool value)
{
    TheMatch().isPaused = value;
    // The scale follows both flags. If a pause is lifted while the device is cut off, isPaused()
    // is still true and the scale stays 0.
    Clock::SetScale(isPaused() ? 0 : 1);
}

void GameManager::SetIsCutOff(bool value)
{
    TheMatch().isCutOff = value;
    Clock::SetScale(isPaused() ? 0 : 1);
}

int GameManager::HumanPlayerCount()
{
    return int(std::ranges::count(players, false, &Player::isAi));
}

int GameManager::AlivePlayerCount()
{
    // The count of territories serves as the condition: zero means out, anything else alive.
    return int(std::ranges::count_if(players, &Player::CountriesOwnCount));
}

int GameManager::SequenceCallID()
{
    return TheMatch().sequenceCallID;
}

void GameManager::SetSequenceCallID(int value)
{
    // With 7 stored, 5 changes nothing and 9 is taken. Only ResetSequence goes back to 0.
    TheMatch().sequenceCallID = std::max(TheMatch().sequenceCallID, value);
}

std::string_view GameManager::ThemeOverride()
{
    return gameMode == eGameMode::ZombieApocalypse ? MapsInfo::ZombieTheme : std::string_view();
}

bool GameManager::IsWorldDominationCustom()
{
    return gameMode == eGameMode::WorldDomination && (isBlockers || isFogOfWar || portals == ePortals::On);
}

int GameManager::TroopCap()
{
    // The number behind the eMaxTroops value is itself the cap, so changing the numbers of that
    // enum changes the rule.
    return Config::FeatureMaxTroops() && maxTroops != eMaxTroops::Unlimited ? int(maxTroops) : -1;
}

double GameManager::GetTurnTimeSeconds()
{
    switch (turnTime) {
    case eTurnTime::Seconds60:
        break;
    case eTurnTime::Seconds90:
        return 90;
    case eTurnTime::Seconds120:
        return 120;
    case eTurnTime::Minutes3:
        return 180;
    case eTurnTime::Minutes5:
        return 300;
    case eTurnTime::Minutes8:
        return 480;
    case eTurnTime::Unlimited:
        // Gives 60 like Seconds60, so whoever must know that there is no limit has to look at
        // turnTime.
        break; // the clock stands
    }
    return 60;
}

int GameManager::GetCurrentTurn()
{
    return game() && game()->player() ? game()->player()->IdxPlayer() : -1;
}

void GameManager::ReorganisePlayers()
{
    auto device = std::ranges::find_if(players, &Player::isDevice);
    // Rotating keeps the turn order as a circle: A, B, D, C with D on this device becomes D, C, A,
    // B. Without a seat of this device nothing moves.
    if (device != players.end()) std::rotate(players.begin(), device, players.end());
}

std::vector<AI::Persona> GameManager::GetAIPersonaOptions(AI::Difficulty difficulty)
{
    using enum AI::Persona;
    switch (difficulty) {
    case AI::Difficulty::beginner:
        return {friendly};
    case AI::Difficulty::easy:
        return {friendly, defensive};
    case AI::Difficulty::medium:
        return {friendly, defensive, continental};
    case AI::Difficulty::hard:
    case AI::Difficulty::expert:
        return {defensive, continental, aggressive, stacker};
    }
    return {};
}

std::vector<AI::Persona> GameManager::GetStartAIPersonas(int aiCount)
{
    using enum AI::Persona;
    std::vector<AI::Persona> options = GetAIPersonaOptions(botDifficulty), personas;
    if (options.empty()) return {};
    const bool isHard = botDifficulty == AI::Difficulty::hard || botDifficulty == AI::Difficulty::expert;
    // Of these no match has two.
    const std::vector<AI::Persona> single = isHard ? std::vector{aggressive, stacker} : std::vector{continental};
    // The first persona is fixed and the rest are drawn. On medium three may come out as friendly,
    // continental, defensive: once drawn, continental leaves the options. They never run empty,
    // because friendly stays on the lower levels, and defensive and continental stay on the two
    // highest.
    while (int(personas.size()) < aiCount) {
        AI::Persona persona = personas.empty() ? (isHard ? continental : friendly) : ToolsRandom::Random(options);
        if (!personas.empty() && ArrayUtil::Contains(single, persona)) std::erase(options, persona);
        personas.push_back(persona);
    }
    return personas;
}
