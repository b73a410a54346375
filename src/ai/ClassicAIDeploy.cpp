/*
 * Spends the units of a turn in batches. A step first trades cards if that is due or wanted, then
 * picks an amount, then a territory for that amount. The phase is ended by the step that finds no
 * territory or no units left, so a step that deploys leaves it open.
 */
#include "ai/ClassicAIDeploy.h"
#include "ai/AIController.h"
#include "ai/devtools/AIDebugger.h"
#include "dice/gameRandom/ToolsRandom.h"
#include "match/GameManager.h"
#include "match/turns/GameControlCards.h"

bool ClassicAIDeploy::WantsToTrade() const
{
    if (player().HasFullHand()) return true;
    // One voluntary trade per round: after a trade in round 5, this stays false until round 6.
    if (player().cards.size() < Card::perSet || player().LastCardTradeRound() >= GameManager::currentRound)
        return false;
    return helper().GetChoice(std::vector{true, false},
                              [this](bool doTrade) { return persona().ShouldDeployTradeCards(doTrade); });
}

void ClassicAIDeploy::TradeCards()
{
    GameControlCards& cards = GameManager::game()->cards();
    cards.ResetLastTradeData();
    if (WantsToTrade() && cards.TradeCards(cards.GetBestCardMatch(player()))) cards.RPCIfGotBonusTroops();
}

int ClassicAIDeploy::ChooseAmount() const
{
    int bound = player().Units();
    if (bound == 1) return 1;
    // A negative cap means no cap. With 12 units and a cap of 5, the amounts are chosen from 1 to
    // 5.
    if (int cap = GameManager::TroopCap(); cap >= 0) bound = std::min(bound, cap);
    int units = helper().GetChoice(AIHelper::GetIterativeArray(1, bound),
                                   [this](int amount) { return persona().GetDeployUnitsAmount(amount); });
    return units > 0 ? units : bound;
}

Territory* ClassicAIDeploy::ChooseCountry(int units) const
{
    TerritoryList own = helper().GetCountries(true);
    Territory* best = helper().GetChoice(own, [this, units](Territory* country) {
        // Scored with what the territory can really take, not with the whole batch.
        return persona().GetDeployCountry(*country, country->Fitting(units));
    });
    return best ? best : ToolsRandom::Random(own);
}

Routine ClassicAIDeploy::ExecuteAction()
{
    // Trading comes first, so that the units read below include what it brought.
    if (!player().cards.empty()) TradeCards();
    int units = player().Units() > 0 ? ChooseAmount() : 0;
    Ref<Territory> country = player().Units() > 0 ? ChooseCountry(units) : nullptr;
    if (!country) {
        co_await EndPhase();
        co_return;
    }
    AddLastCountry(*country);
    // The batch was chosen before the territory, so it is trimmed to the room there.
    units = country->Fitting(units);
    if (AIDebugger::IsEnabled()) co_await WaitForDebugger("GetDeployCountry");
    ShowSelection({country.Get()});
    co_await PauseBeforeAction();
    if (_ai.isStillActive() && GameManager::game()->Deploy(country.Get(), units)) ShowLabel(*country, '+', units);
}
