#include "ai/ClassicAIDeploy.h"
#include "ai/AIController.h"
#include "ai/AITime.h"
#include "core/Config.h"
#include "dice/random/ToolsRandom.h"
#include "match/GameControlCards.h"
#include "match/GameManager.h"

bool ClassicAIDeploy::WantsToTrade() const
{
    std::size_t cards = player().cards.size();
    if (cards >= 5) return true;
    if (cards < 3 || player().LastCardTradeRound() >= GameManager::currentRound) return false;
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
    if (Config::FeatureMaxTroops() && GameManager::maxTroops != eMaxTroops::Unlimited)
        bound = std::min(bound, int(GameManager::maxTroops));
    int units = helper().GetChoice(AIHelper::GetIterativeArray(1, bound),
                                   [this](int amount) { return persona().GetDeployUnitsAmount(amount); });
    return units > 0 ? units : bound;
}

Territory* ClassicAIDeploy::ChooseCountry(int units) const
{
    TerritoryList own = helper().GetCountries(true);
    Territory* best = helper().GetChoice(own, [this, units](Territory* country) {
        int room = country->MaximumAddableTroops();
        return persona().GetDeployCountry(*country, room < 0 ? units : std::min(units, room));
    });
    return best ? best : ToolsRandom::Random(own);
}

Routine ClassicAIDeploy::ExecuteAction()
{
    if (!player().cards.empty()) TradeCards();
    int units = player().Units() > 0 ? ChooseAmount() : 0;
    Ref<Territory> country = player().Units() > 0 ? ChooseCountry(units) : nullptr;
    if (!country) {
        co_await EndPhase();
        co_return;
    }
    AddLastCountry(*country);
    if (int room = country->MaximumAddableTroops(); room >= 0) units = std::min(units, room);
    ShowSelection({country.Get()});
    co_await PauseBeforeAction();
    if (_ai.isStillActive() && GameManager::game()->Deploy(country.Get(), units)) ShowLabel(*country, '+', units);
}
