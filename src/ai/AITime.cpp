/*
 * Works out how long an AI player waits and when its turn has lasted too long. Pauses get their
 * length from GetTime when they begin and then watch the fast-forward flag of the same AITime,
 * which must outlive them.
 */
#include "ai/AITime.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchDebug.h"
#include <fmt/format.h>

namespace {
constexpr float SlowerFastForwardTime = 0.1f, ClaimPhaseFactor = 0.3f;
constexpr double shortestLimit = 120, endsBeforeLimit = 4;
} // namespace

AIPause::AIPause(const AITime& time, double seconds) : _time(time), _wasFastForward(time.isFastForward), _wait(seconds)
{
}

bool AIPause::IsOver()
{
    // Only a change to fast-forward cuts the pause short; one that began in fast-forward runs its
    // own, already short time.
    return _wait.IsOver() || (_time.isFastForward && !_wasFastForward);
}

AITime::AITime(Player& player) : timeStart(Clock::Game()), _player(player) {}

float AITime::GetTime(float base) const
{
    if (isFastForward) {
        bool isSlower = GameManager::gameMode == eGameMode::Speedy || MatchHost::debug.slowerFastForward;
        return isSlower ? SlowerFastForwardTime : 0;
    }
    float time = base + Random::Range(0.0f, 0.15f);
    const GameControl* game = GameManager::game();
    // Claiming takes many small turns, so a base of 1.2 shrinks to between 0.36 and 0.405 seconds.
    return game && game->mode() == GameControl::eMode::claim ? time * ClaimPhaseFactor : time;
}

float AITime::GetInitialTime() const
{
    return GetTime(1);
}

float AITime::GetBeforeActionTime() const
{
    return GetTime(1.2f);
}

float AITime::GetNextPhaseTime() const
{
    return GetTime(0.85f);
}

bool AITime::IsTimeout() const
{
    double limit = std::max(GameManager::GetTurnTimeSeconds(), shortestLimit);
    // A turn time of 60 is raised to 120 and ends at 116 seconds, one of 300 at 296.
    if (Clock::Game() - timeStart < limit - endsBeforeLimit) return false;
    Log::Error(fmt::format("Player Timeout | Player: {} | Time Start: {} | Current Time: {} | Time Max: {}",
                           _player.Name(), timeStart, Clock::Game(), limit));
    return true;
}
