/*
 * Plays the opening, in which territories are taken one by one and then reinforced. A normal step
 * picks one territory by persona score, shows it, claims it and ends the phase. Under fog, once
 * nothing is free, all remaining units are placed in one step instead.
 */
#include "ai/ClassicAIClaim.h"
#include "ai/AIController.h"
#include "ai/devtools/AIDebugger.h"
#include "dice/gameRandom/ToolsRandom.h"
#include "match/GameManager.h"

Territory* ClassicAIClaim::ChooseFree() const
{
    TerritoryList free = AIHelper::GetClaimableTerritories();
    Territory* best =
        helper().GetChoice(free, [this](Territory* country) { return persona().GetClaimCountry(*country); });
    // Without a scored favourite, chance decides.
    return best ? best : ToolsRandom::Random(free);
}

Territory* ClassicAIClaim::ChooseOwn() const
{
    TerritoryList own = helper().GetCountries(true);
    Territory* best =
        helper().GetChoice(own, [this](Territory* country) { return persona().GetClaimUnitsCountry(*country); });
    return best ? best : ToolsRandom::Random(own);
}

void ClassicAIClaim::PlaceAll()
{
    // A refused claim has to leave the loop, or it could repeat for ever with the same units in
    // hand.
    while (player().Units() > 0 && _ai.isStillActive())
        if (!GameManager::game()->Claim(ChooseOwn())) break;
}

Routine ClassicAIClaim::ExecuteAction()
{
    if (player().Units() < 1) { // the match was saved after its last one
        co_await EndPhase();
        co_return;
    }
    bool hasFree = AIHelper::IsClaimableTerritories();
    if (!hasFree && GameManager::isFogOfWar) {
        co_await PauseBeforeAction();
        PlaceAll();
        // PlaceAll also stops when the AI is no longer active, and then the turn is not this AI's
        // to pass on.
        if (!_ai.isStillActive()) co_return;
        GameManager::game()->Next(false);
        GameManager::UpdateState();
        co_return;
    }

    Ref<Territory> country = hasFree ? ChooseFree() : ChooseOwn();
    if (AIDebugger::IsEnabled()) co_await WaitForDebugger("GetClaimCountry");
    if (country) ShowSelection({country.Get()});
    co_await PauseBeforeAction();
    if (!_ai.isStillActive() || !GameManager::game()->Claim(country.Get())) co_return;
    ShowLabel(*country, '+', 1);
    GameManager::UpdateState();
    co_await EndPhase();
    GameManager::UpdateState();
}
