/*
 * Plays whole matches in a loop of fixed time steps, without a screen. Init must run once before
 * the first Play; Play then fixes the random seeds, loads the map, seats the players and steps
 * until somebody wins or the round limit is reached. AI players act within the steps, while a
 * person's turn is played by AdvisedPlayer or skipped. Match, screen and random numbers are
 * global, so matches have to run one after the other.
 */
#include "ai/devtools/AIBattle.h"
#include "ai/AIController.h"
#include "ai/devtools/AdvisedPlayer.h"
#include "core/settings/Config.h"
#include "core/values/StringUtil.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/Seeds.h"
#include "engine/base/Worker.h"
#include "engine/scene/Loop.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchScreen.h"
#include <fmt/format.h>

namespace {
// The same step each time, whatever the real time, so that a match can be repeated.
constexpr double frame = 1 / 60.0;

// Nothing is shown, and nothing saved while the match goes on.
class NoScreen : public MatchScreen {
public:
    bool IsCurrent() const override { return false; }
    // Keeps the winner for Play to read after the loop.
    void SetupWinner(Player& player) override { winner = player; }
    Ref<Player> winner;
} screen;

bool IsPersonsTurn(const GameControl& game)
{
    return game.player() && !game.player()->isCurrentlyAI();
}
} // namespace

void AIBattle::Init()
{
    MatchHost::Init();
    MatchHost::Set(&screen);
    MatchHost::debug.isAIBattle = true;
    MapManager::Init();
    GameManager::Init();
    AIController::Register();
}

GameManager::Seats AIBattle::CreateSeats() const
{
    GameManager::Seats players;
    for (std::size_t i = 0; i < seats.size(); ++i) {
        const Seat& seat = seats[i];
        players.push_back(std::make_unique<Player>(
            fmt::format("{}{}", seat.isPerson ? "Advised" : StringUtil::ToDisplayString(seat.difficulty), i + 1)));
        Player& player = *players.back();
        // Remembers the seat, since the order of play may be shuffled; Play finds the seat of the
        // current player by it.
        player.lobbyIndex = int(i);
        if (seat.isPerson) {
            player.SetupHuman(true);
            continue;
        }
        // Only the last seat, and only in this mode; the other seats get the classic type there.
        bool isHorde = GameManager::gameMode == eGameMode::ZombieApocalypse && i + 1 == seats.size();
        AI::Type type = isHorde                                               ? AI::Type::zombie
                        : GameManager::gameMode == eGameMode::CapitalConquest ? AI::Type::capital
                                                                              : AI::Type::classic;
        // Left without SetupAI, this seat counts as a person's, and Play forces its turns on.
        if (GameManager::gameMode == eGameMode::Speedy && i == 0) continue;
        player.SetupAI(type, seat.difficulty, seat.persona);
    }
    return players;
}

AIBattleResult AIBattle::Play(int index) const
{
    Loop::Reset();
    // Gives each match its own seed: seed 2 and index 3 make 2000009. It has to come before the
    // setup, which may already draw random numbers.
    Seeds::Fix(seed * 1'000'003 + uint64_t(index));
    ZorvRandom::Init();
    Config::SetSetupGameType(eGameSetupType::localSingle);
    if (!MapManager::Load()) throw std::runtime_error("That map has no board yet");
    GameManager::Setup(isRandomOrder, CreateSeats());
    GameManager::Start();
    GameControl& game = *GameManager::game();
    game.EnterFastForward();
    // The screen outlives the match, so the winner of the last one has to go; null at the end then
    // means that nobody won.
    screen.winner = nullptr;
    while (!GameManager::hasEnded && GameManager::currentRound < AIBattleResult::mostRounds) {
        // Background work is finished before each step, so the result doesn't depend on how fast
        // the threads are.
        Worker::FinishAll();
        Loop::Step(frame);
        if (!IsPersonsTurn(game)) continue;
        if (seats[std::size_t(game.player()->lobbyIndex)].isPerson)
            AdvisedPlayer::Play(game);
        else
            game.ForceNext(); // whose time has run out
    }
    // Taken before ClearGame, while the match and its players still stand.
    AIBattleResult result = AIBattleResult::Take(index, screen.winner.Get());
    GameManager::ClearGame();
    return result;
}
