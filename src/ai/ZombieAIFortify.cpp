/*
 * Shifts units in two passes, each move with its own pause. The first goes through the territories
 * from weakest to strongest and supports much weaker neighbours; the second moves half of a dead
 * end out. The order is fixed at the start, but unit counts are read afresh before each move.
 */
#include "ai/ZombieAIFortify.h"
#include "ai/AIController.h"
#include "ai/AITime.h"
#include "engine/base/Maths.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/CountryUnitComparer.h"
#include "match/host/MatchMapFeedback.h"

namespace {
std::vector<Ref<Territory>> WeakestFirst(TerritoryList countries)
{
    std::ranges::stable_sort(countries, CountryUnitComparer::Ascending);
    return {countries.begin(), countries.end()};
}

int RoundUp(int units, int parts)
{
    // Whole-number division that rounds up: 7 units in 4 parts give (7 + 3) / 4 = 2.
    return (units + parts - 1) / parts;
}
} // namespace

Routine ZombieAIFortify::Move(Ref<Territory> source, Ref<Territory> target, int units)
{
    if (!isFastForward()) {
        ShowSelection({source.Get(), target.Get()});
        MatchHost::MapFeedback().ShowArrowsFortify(*source, *target, true);
    }
    co_await PauseBeforeAction();
    if (!_ai.isStillActive() || !GameManager::game()->Fortify(source.Get(), target.Get(), units)) co_return;
    ShowLabel(*source, '-', units);
    ShowLabel(*target, '+', units);
}

Routine ZombieAIFortify::ExecuteAction()
{
    auto countries = WeakestFirst(helper().GetCountries());
    for (const Ref<Territory>& source : countries)
        for (const Ref<Territory>& neighbour : WeakestFirst(source->FortifyCountries(&player()))) {
            // A source of 9 skips neighbours with 5 or more and sends 3 to one with 4. A source of
            // 1 sends nothing, as an owned neighbour has at least 1.
            if (neighbour->Units() >= RoundUp(source->Units(), 2)) continue;
            co_await Move(source, neighbour, RoundUp(source->Units(), 4));
            // Leaving Move ends just that move, so the loop has to check for itself.
            if (!_ai.isStillActive()) co_return;
        }
    for (const Ref<Territory>& source : countries) {
        // A dead end has exactly one link, and needs a second unit to be able to send one.
        if (source->Units() < 2 || source->Links().size() != 1) continue;
        Territory* only = source->LastLink();
        if (only->Player() != &player()) continue;
        // Halves go to the even number: 5 units send 2, 7 send 4.
        co_await Move(source, only, Maths::RoundToEven(float(source->Units()) / 2));
        if (!_ai.isStillActive()) co_return;
    }
    co_await EndPhase();
}
