/*
 * Makes the closing move of a turn: choose a source, then a target connected to it, then an
 * amount, and carry it out after a pause. Finding no source or target skips straight to the end of
 * the phase. An AI that went inactive during the pause leaves without ending it.
 */
#include "ai/ClassicAIFortify.h"
#include "ai/AIController.h"
#include "ai/AITime.h"
#include "ai/devtools/AIDebugger.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchMapFeedback.h"

namespace {
constexpr double timeToReadLabels = 0.5;
}

Territory* ClassicAIFortify::ChooseSource() const
{
    return helper().GetChoice(helper().GetCountries(), [this](Territory* country) {
        // A source needs a unit to leave behind and somewhere to send the others.
        bool canMove = country->Units() > 1 && !country->FortifyCountries(&player()).empty();
        return canMove ? persona().GetFortifySourceCountry(*country) : 0;
    });
}

Territory* ClassicAIFortify::ChooseTarget(Territory& source) const
{
    return helper().GetChoice(AIHelper::GetCountriesConnected(&source, true),
                              [&](Territory* country) { return persona().GetFortifyTargetCountry(source, *country); });
}

int ClassicAIFortify::ChooseUnits(Territory& source, Territory& target) const
{
    // One unit stays: a source of 8 offers at most 7, or fewer if the target has less room.
    int bound = target.Fitting(source.Units() - 1);
    int units =
        helper().GetChoice(AIHelper::GetIterativeArray(1, bound), persona().GetFortifyMoveUnitsAmount(source, target));
    // If no amount wins, a single unit still moves.
    return std::max(units, 1);
}

Routine ClassicAIFortify::ExecuteAction()
{
    Ref<Territory> source = ChooseSource();
    if (source && AIDebugger::IsEnabled()) co_await WaitForDebugger("GetFortifySourceCountry");
    Ref<Territory> target = source ? ChooseTarget(*source) : nullptr;
    if (target && AIDebugger::IsEnabled()) co_await WaitForDebugger("GetFortifyTargetCountry");
    bool isShown = false;
    if (target) {
        int units = ChooseUnits(*source, *target);
        if (!isFastForward()) {
            ShowSelection({source.Get(), target.Get()});
            MatchHost::MapFeedback().ShowArrowsFortify(*source, *target, true);
        }
        co_await PauseBeforeAction();
        if (!_ai.isStillActive()) co_return;
        if (GameManager::game()->Fortify(source.Get(), target.Get(), units)) {
            ShowLabel(*source, '-', units);
            ShowLabel(*target, '+', units);
            isShown = !isFastForward();
        }
    }
    // Ending the phase at once would leave no time to read the labels; fast forward and refused
    // moves skip the wait.
    if (isShown) co_await _ai.time().Pause(timeToReadLabels);
    co_await EndPhase();
}
