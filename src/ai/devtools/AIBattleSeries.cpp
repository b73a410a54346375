/*
 * Runs a series of AI battles inside the app, with its state in MatchHost::debug, one simulator
 * and the output text. Start sets the count and empties the simulator, OnMatchOpened lets an AI
 * take over the seat at this device, and ProcessBattle stores each result until the count is
 * reached. Then the report replaces the text of the last battle and the series switches itself
 * off.
 */
#include "ai/devtools/AIBattleSeries.h"
#include "ai/devtools/AIBattleSimulator.h"
#include "core/device/Platform.h"
#include "engine/base/Log.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchDebug.h"
#include <fmt/format.h>

AI::Difficulty AIBattleSeries::mainPlayerDifficulty = AI::Difficulty::easy;
AI::Persona AIBattleSeries::mainPlayerPersona = AI::Persona::random;

namespace {
AIBattleSimulator simulator;
std::string output;

void TakeTheSeat()
{
    GameControl* game = GameManager::game();
    Player* own = game ? game->devicePlayer() : nullptr;
    // Asked again because this runs after a delay, in which the match may have closed or the
    // series ended.
    if (!own || !AIBattleSeries::IsOn()) return;
    own->SetupAutomatedAI(game->GetAutomatedBotType(), AIBattleSeries::mainPlayerDifficulty,
                          AIBattleSeries::mainPlayerPersona);
    own->StartAutomation(true);
    game->EnterFastForward();
}
} // namespace

void AIBattleSeries::Start(int battles)
{
    MatchHost::debug.aiBattleCount = battles;
    MatchHost::debug.isAIBattle = battles > 0;
    simulator = {};
}

bool AIBattleSeries::IsOn()
{
    return Platform::isDevelopment() && MatchHost::debug.isAIBattle && MatchHost::debug.aiBattleCount > 0;
}

void AIBattleSeries::OnMatchOpened()
{
    constexpr double pause = 0.5;
    if (IsOn()) Delay(pause, TakeTheSeat);
}

bool AIBattleSeries::ProcessBattle(Player* winner)
{
    const int count = MatchHost::debug.aiBattleCount;
    // Before Add the count is the index from 0, afterwards the number from 1: the first of ten is
    // stored as 0 and shown as 1/10.
    const AIBattleResult result = AIBattleResult::Take(simulator.BattleCount(), winner);
    simulator.Add(result);
    // Has to follow Take, which reads the counters of the players.
    for (Player* player : GameManager::players) player->ResetTracking(); // each result has its own numbers
    output = fmt::format("<b>BATTLE {}/{}</b>\n\n{}", simulator.BattleCount(), count, result.GetResult());
    if (simulator.BattleCount() < count) return true;
    output = simulator.Report();
    Log::Info(output);
    // Empties the simulator too, so the report has to be built before.
    Start(0);
    return false;
}

const std::string& AIBattleSeries::resultsOutput()
{
    return output;
}
