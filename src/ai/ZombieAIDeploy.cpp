/*
 * Spreads the horde's new units over all its territories in one step. Limit and factor are worked
 * out once from the board as it stood, then each territory gets its growth, and what remains goes
 * to a random one.
 */
#include "ai/ZombieAIDeploy.h"
#include "ai/AIController.h"
#include "ai/ZombieAITime.h"
#include "dice/gameRandom/ToolsRandom.h"
#include "match/GameManager.h"
#include "match/modes/ZombieOutbreaks.h"

int ZombieAIDeploy::GetGrowth(Territory& country, int limit, float factor) const
{
    // A limit replaces the growth altogether. Otherwise a factor of 0.5 and an amount of 3 give
    // 1.5, rounded up to 2.
    return limit > 0 ? limit : int(std::ceil(factor * _ai.Outbreaks()->GetCountryUnitAmount(country)));
}

Routine ZombieAIDeploy::ExecuteAction()
{
    const auto& time = static_cast<const ZombieAITime&>(_ai.time());
    if (player().Units() > 0) {
        co_await PauseBeforeAction();
        if (!_ai.isStillActive()) co_return;
        std::vector<Ref<Territory>> countries;
        float total = 0;
        for (Territory* country : player().countriesOwn()) {
            countries.push_back(country);
            total += _ai.Outbreaks()->GetCountryUnitAmount(*country);
        }
        int limit = _ai.Outbreaks()->GetShouldLimitUnitAmount();
        // Must come before the loop: deployed units change the board counts it is based on.
        float factor = _ai.Outbreaks()->GetCountryUnitFactor(total);

        for (const Ref<Territory>& country : countries) {
            int units = GetGrowth(*country, limit, factor);
            if (GameManager::game()->Deploy(country.Get(), units)) ShowLabel(*country, '+', units);
            if (float pause = time.GetDeployTime()) co_await time.Pause(pause);
            // Control may have been given away in the pause, so this is checked after every
            // territory.
            if (!_ai.isStillActive()) co_return;
        }
        Territory* rest = player().Units() > 0 ? ToolsRandom::Random(player().countriesOwn()) : nullptr;
        // Fixed amounts and rounding need not add up to the units in hand.
        int units = player().Units();
        if (rest && GameManager::game()->Deploy(rest, units)) ShowLabel(*rest, '+', units);
    }
    co_await EndPhase();
}
