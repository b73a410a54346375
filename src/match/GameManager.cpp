#include "match/GameManager.h"
#include "data/GameData.h"
#include "engine/Clock.h"
#include "match/GameControlCards.h"
#include "match/MapManager.h"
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

namespace {
// Takes a seat out of all that the match remembers.
void ForgetSeat(Player& seat)
{
    seat.ClearAI();
    if (Map* map = MapManager::Map())
        for (Territory* territory : map->Territories()) territory->Forget(seat);
    if (GameControl* game = GameManager::game()) game->Forget(seat);
    for (Player* player : GameManager::players) player->Forget(seat);
}

struct Match {
    GameManager::Seats seats;
    std::unique_ptr<BaseMode> mode;
    std::unique_ptr<GameControl> game;
    bool isPaused = false;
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
    ClearGame();
    SetSeats({});
    TheMatch().mode.reset();
    TheMatch().sequenceCallID = 0;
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
    isProcessingResults = false;
    gameStateType = eGameStateType::None;
    gameData = GameData::custom().custom_classic();
    SequenceGameTime = 0;
    for (std::string* text : {&multiplayerVersion, &gameStateSetup, &gameStatePlayers, &gameStateSelection}) text->clear();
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
    for (const auto& seat : seats) order.push_back(seat.get());
    ArrangeSeats(std::move(order), std::move(seats));
}

void GameManager::ArrangeSeats(std::vector<Player*> order, Seats added)
{
    players = std::move(order);
    Seats& seats = TheMatch().seats;
    std::ranges::move(added, std::back_inserter(seats));
    auto gone = std::ranges::partition(
        seats, [](const auto& seat) { return std::ranges::find(players, seat.get()) != players.end(); });
    for (const auto& seat : gone) ForgetSeat(*seat);
    seats.erase(gone.begin(), gone.end());
}

void GameManager::ForgetBoard()
{
    ClearGame();
    for (Player* player : players) player->ForgetBoard();
    Territory::activeCountries.clear();
}

void GameManager::ClearGame()
{
    delayedHighlights = hasStarted = hasEnded = false;
    if (GameControl* game = GameManager::game()) {
        game->cards().EndForceTradeCards();
        for (Player* player : players) {
            if (AI* ai = player->currentAI()) {
                ai->StopAction();
                ai->StopFastForward();
            }
            player->countriesConquered.clear();
        }
    }
    if (MatchHost::Screen().IsCurrent()) MatchHost::Screen().CloseAllUI();
    TheMatch().game.reset();
    MatchHost::Announcements().Reset();
}

void GameManager::InitializeMode()
{
    if (gameMode <= eGameMode::Speedy) TheMatch().mode = std::make_unique<BaseMode>();
}

void GameManager::InitializeControl(std::span<Territory* const> countries)
{
    MatchHost::Announcements().Freeze();
    if (gameMode <= eGameMode::Speedy) TheMatch().game = std::make_unique<GameControl>(countries);
}

bool GameManager::isPaused()
{
    return TheMatch().isPaused;
}

void GameManager::SetIsPaused(bool value)
{
    TheMatch().isPaused = value;
    Clock::SetScale(value ? 0 : 1);
}

int GameManager::HumanPlayerCount()
{
    return int(std::ranges::count(players, false, &Player::isAi));
}

int GameManager::AlivePlayerCount()
{
    return int(std::ranges::count_if(players, &Player::CountriesOwnCount));
}

int GameManager::SequenceCallID()
{
    return TheMatch().sequenceCallID;
}

void GameManager::SetSequenceCallID(int value)
{
    TheMatch().sequenceCallID = std::max(TheMatch().sequenceCallID, value);
}
