/*
 * Gives the phases of an AI player their common tools: access to what the controller holds, signs
 * on the map and waiting. A phase keeps only a reference to its controller, so the getters always
 * show its present persona and helper.
 */
#include "ai/AIPhase.h"
#include "ai/AIController.h"
#include "ai/devtools/AIDebugger.h"
#include "core/values/IntUtil.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchMapFeedback.h"

Player& AIPhase::player() const
{
    return _ai.GetPlayer();
}

AIPersona& AIPhase::persona() const
{
    return _ai.persona();
}

AIHelper& AIPhase::helper() const
{
    return _ai.helper();
}

bool AIPhase::isFastForward() const
{
    return _ai.IsFastForward();
}

void AIPhase::ShowSelection(std::initializer_list<Territory*> countries) const
{
    MatchHost::MapFeedback().Select(std::span(countries.begin(), countries.size()));
}

void AIPhase::ShowLabel(Territory& country, char sign, int units) const
{
    if (!isFastForward())
        MatchHost::MapFeedback().ShowLabel(country, sign + IntUtil::ToString(units), player().Color());
}

AIPause AIPhase::PauseBeforeAction() const
{
    return _ai.time().Pause(_ai.time().GetBeforeActionTime());
}

Routine AIPhase::WaitForDebugger(const char* step) const
{
    // Looks again at this interval rather than blocking, so the game goes on while the developer
    // has stopped the AI.
    constexpr double poll = 0.15;
    AIDebugger::Break(GameManager::game()->mode(), step);
    while (!AIDebugger::IsRunning()) co_await Wait::Seconds(poll);
    AIDebugger::Display().Clear();
}

Routine AIPhase::EndPhase()
{
    if (AIDebugger::IsEnabled()) AIDebugger::Display().Clear();
    co_await _ai.time().Pause(_ai.time().GetNextPhaseTime());
    // Asked after the pause, as the turn may have ended meanwhile and Next would then skip a phase
    // of somebody else.
    if (_ai.isStillActive()) GameManager::game()->Next(false);
}
