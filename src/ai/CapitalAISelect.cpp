/*
 * Runs the step in which an opponent names its capital: the persona scores its territories, the
 * pick is shown, and after a pause the game is told. The turn moves on even if it owns nothing.
 */
#include "ai/CapitalAISelect.h"
#include "ai/AIController.h"
#include "ai/AITime.h"
#include "ai/devtools/AIDebugger.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "match/GameManager.h"
#include "match/modes/CapitalGameControl.h"

Routine CapitalAISelect::ExecuteAction()
{
    TerritoryList own = player().countriesOwn();
    if (!own.empty()) {
        Ref<Territory> capital =
            helper().GetChoice(own, [this](Territory* country) { return persona().GetCapitalCountry(*country); });
        // Scoring can end without a pick.
        if (!capital) capital = ZorvRandom::GetElement(own);
        if (AIDebugger::IsEnabled()) co_await WaitForDebugger("GetCapitalCountry");
        ShowSelection({capital.Get()});
        co_await PauseBeforeAction();
        // The match may have gone on during the pause.
        if (!_ai.isStillActive()) co_return;
        if (GameManager::GetGame<CapitalGameControl>()->SelectCapital(capital.Get())) ShowLabel(*capital, '+', 3);
    }
    GameManager::game()->Next(false);
    GameManager::UpdateState();
    co_await _ai.time().Pause(_ai.time().GetNextPhaseTime());
}
