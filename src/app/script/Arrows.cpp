#include "app/script/Arrows.h"
#include "app/script/Hand.h"
#include "app/script/ScriptPath.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextField.h"
#include <algorithm>

namespace {
// The nearest control first, and by which arrow each was reached from where.
struct Way {
    const Selectable* control;
    std::size_t before;
    Direction arrow;
};

std::vector<Way> WaysFrom(const Object* start)
{
    const auto* first = start && start->IsActiveInTree() ? start->Get<Selectable>() : nullptr;
    if (!first) return {};
    std::vector<Way> ways = {{first, 0, Direction::None}};
    for (std::size_t i = 0; i < ways.size(); ++i)
        for (Direction arrow : {Direction::Up, Direction::Down, Direction::Left, Direction::Right}) {
            const bool isAcross = arrow == Direction::Left || arrow == Direction::Right;
            if (isAcross && dynamic_cast<const TextField*>(ways[i].control)) continue; // moves its caret
            const Selectable* next = ways[i].control->Neighbour(arrow);
            if (next && std::ranges::find(ways, next, &Way::control) == ways.end()) ways.push_back({next, i, arrow});
        }
    return ways;
}
} // namespace

bool Arrows::Steer(Hand& hand, const Object& control)
{
    constexpr int mostSteps = 40;
    constexpr KeyCode keys[] = {KeyCode::Left, KeyCode::Up, KeyCode::Right, KeyCode::Down};
    for (int i = 0; i < mostSteps; ++i) {
        const std::vector<Way> ways = WaysFrom(EventSystem::Selected());
        auto way = std::ranges::find_if(ways, [&](const Way& one) { return &one.control->Self() == &control; });
        if (way == ways.end()) return false;
        if (way == ways.begin()) return true;
        while (way->before != 0) way = ways.begin() + std::ptrdiff_t(way->before);
        hand.Press(keys[int(way->arrow) - 1]);
        hand.Wait(0.2);
    }
    return false; // something takes them for itself
}

std::vector<const Selectable*> Arrows::Missed()
{
    const std::vector<Way> ways = WaysFrom(EventSystem::Selected());
    std::vector<const Selectable*> missed;
    for (const Selectable* control : ScriptPath::Reachable()) {
        const bool isPassedBy = control->GetNavigation().mode == Navigation::Mode::None;
        if (!isPassedBy && std::ranges::find(ways, control, &Way::control) == ways.end()) missed.push_back(control);
    }
    return missed;
}
