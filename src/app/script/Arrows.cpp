#include "app/script/Arrows.h"
#include "app/script/Hand.h"
#include "app/script/ScriptPath.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextField.h"
#include "map/GameInput.h"
#include "match/board/Territory.h"
#include "screens/game/GameScreen.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <array>

namespace {
// The nearest place first, and by which step each was reached from where.
template <class Place, class Step> struct Way {
    const Place* place;
    std::size_t before;
    Step step;
};

template <class Place, class Steps, class Neighbour>
auto WaysFrom(const Place* start, const Steps& steps, Neighbour neighbourOf)
{
    using Found = Way<Place, typename Steps::value_type>;
    std::vector<Found> ways;
    if (start) ways.push_back({start, 0, {}});
    for (std::size_t i = 0; i < ways.size(); ++i)
        for (const auto& step : steps) {
            const Place* next = neighbourOf(*ways[i].place, step);
            if (next && std::ranges::find(ways, next, &Found::place) == ways.end()) ways.push_back({next, i, step});
        }
    return ways;
}

// Finds the way anew after each step: what is reached may change the rest.
template <class Place, class Ways, class Go> bool SteerTo(const Place* goal, Ways waysNow, Go go)
{
    constexpr int mostSteps = 40;
    for (int i = 0; i < mostSteps; ++i) {
        const auto ways = waysNow();
        auto way = std::ranges::find_if(ways, [goal](const auto& one) { return one.place == goal; });
        if (way == ways.end()) return false;
        if (way == ways.begin()) return true;
        while (way->before != 0) way = ways.begin() + std::ptrdiff_t(way->before);
        go(way->step);
    }
    return false; // something takes them for itself
}

auto ControlsFrom(const Object* start)
{
    constexpr std::array arrows = {Direction::Up, Direction::Down, Direction::Left, Direction::Right};
    const auto* first = start && start->IsActiveInTree() ? start->Get<Selectable>() : nullptr;
    return WaysFrom(first, arrows, [](const Selectable& control, Direction arrow) -> const Selectable* {
        const bool isAcross = arrow == Direction::Left || arrow == Direction::Right;
        if (isAcross && dynamic_cast<const TextField*>(&control)) return nullptr; // moves its caret
        return control.Neighbour(arrow);
    });
}

auto LandFrom(const GameInput& input)
{
    constexpr std::array<glm::vec2, 8> tilts = {{{0, 1}, {0, -1}, {-1, 0}, {1, 0}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}}};
    return WaysFrom<Territory>(input.TvOSHoveredCountry(), tilts, [&input](const Territory& land, glm::vec2 tilt) {
        return input.GetClosestCountryScreen(HoverManager::GetScreenPos(land) + tilt, tilt, true);
    });
}
} // namespace

bool Arrows::Steer(Hand& hand, const Object& control)
{
    return SteerTo(
        control.Get<Selectable>(), [] { return ControlsFrom(EventSystem::Selected()); },
        [&hand](Direction arrow) {
            constexpr KeyCode keys[] = {KeyCode::Left, KeyCode::Up, KeyCode::Right, KeyCode::Down};
            hand.Press(keys[int(arrow) - 1]);
            hand.Wait(0.2);
        });
}

bool Arrows::Steer(Hand& hand, const Territory& land)
{
    return SteerTo(
        &land, [] { return LandFrom(*UIManager::game()->Input()); },
        [&hand](glm::vec2 tilt) {
            hand.Tilt(tilt);
            hand.Wait(0.1);
        });
}

std::vector<const Selectable*> Arrows::Missed()
{
    const auto ways = ControlsFrom(EventSystem::Selected());
    std::vector<const Selectable*> missed;
    for (const Selectable* control : ScriptPath::Reachable()) {
        const bool isPassedBy = control->GetNavigation().mode == Navigation::Mode::None;
        if (!isPassedBy && std::ranges::find(ways, control, &Way<Selectable, Direction>::place) == ways.end())
            missed.push_back(control);
    }
    return missed;
}
