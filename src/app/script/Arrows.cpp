/*
 * Moves the focus or the hovered territory to a goal by pressing arrow keys, and lists the
 * controls that arrows can't reach. WaysFrom searches outwards from the present place, and SteerTo
 * presses the first arrow of the way it found and searches again. Controls and territories share
 * this code and differ only in how a neighbour is found.
 */
#include "app/script/Arrows.h"
#include "app/script/Hand.h"
#include "app/script/ScriptPath.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextField.h"
#include "map/GameInput.h"
#include "match/board/Territory.h"
#include "screens/game/GameScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

namespace {
// The nearest place first, and by which arrow each was reached from where.
template <class Place> struct Way {
    const Place* place;
    // An index into the list of ways, not a pointer, as the list moves in memory while it grows.
    std::size_t before;
    Direction arrow;
};

// A breadth-first search in which the list is both the queue and the result. Each place is entered
// once, by a way with the fewest steps, so circles of neighbours end. Without a start the list is
// empty.
template <class Place, class Neighbour> std::vector<Way<Place>> WaysFrom(const Place* start, Neighbour neighbourOf)
{
    if (!start) return {};
    std::vector<Way<Place>> ways = {{start, 0, Direction::None}};
    for (std::size_t i = 0; i < ways.size(); ++i)
        for (Direction arrow : {Direction::Up, Direction::Down, Direction::Left, Direction::Right}) {
            const Place* next = neighbourOf(*ways[i].place, arrow);
            if (next && std::ranges::find(ways, next, &Way<Place>::place) == ways.end())
                ways.push_back({next, i, arrow});
        }
    return ways;
}

std::vector<Way<Selectable>> ControlsFrom(const Object* start)
{
    // With nothing selected, or a selection that is inactive, there is no start and so no way.
    const auto* first = start && start->IsActiveInTree() ? start->Get<Selectable>() : nullptr;
    return WaysFrom(first, [](const Selectable& control, Direction arrow) -> const Selectable* {
        const bool isAcross = arrow == Direction::Left || arrow == Direction::Right;
        if (isAcross && dynamic_cast<const TextField*>(&control)) return nullptr; // moves its caret
        return control.Neighbour(arrow);
    });
}

std::vector<Way<Territory>> LandFrom(const GameInput& input)
{
    return WaysFrom<Territory>(input.TvOSHoveredCountry(), [&input](const Territory& land, Direction arrow) {
        // Relies on the order of Direction, with Left 1, Up 2, Right 3 and Down 4, as do the keys
        // in SteerTo. None must not get here.
        constexpr glm::vec2 directions[] = {{-1, 0}, {0, 1}, {1, 0}, {0, -1}};
        return input.GetNextCountry(land, directions[int(arrow) - 1]);
    });
}

// Finds the way anew after each step: what is reached may change the rest.
template <class Place, class Ways> bool SteerTo(Hand& hand, const Place* goal, Ways waysNow)
{
    constexpr int mostSteps = 40;
    constexpr KeyCode keys[] = {KeyCode::Left, KeyCode::Up, KeyCode::Right, KeyCode::Down};
    for (int i = 0; i < mostSteps; ++i) {
        const auto ways = waysNow();
        auto way = std::ranges::find(ways, goal, &Way<Place>::place);
        // Tested before the start is compared: in an empty list begin and end are the same, and
        // that must not count as arrived.
        if (way == ways.end()) return false;
        if (way == ways.begin()) return true;
        while (way->before != 0) way = ways.begin() + std::ptrdiff_t(way->before);
        // The loop above went back from the goal to the step right after the start, whose before
        // is 0. With start 0, A 1, B 2 and a goal reached from B, it goes from the goal to B to A,
        // and A's arrow is pressed.
        hand.Press(keys[int(way->arrow) - 1]);
        hand.Wait(0.2);
    }
    return false; // something takes them for itself
}
} // namespace

bool Arrows::Steer(Hand& hand, const Object& control)
{
    // The selection is read anew at each step. A control without a Selectable gives a null goal,
    // which is never found, so the result is false.
    return SteerTo(hand, control.Get<Selectable>(), [] { return ControlsFrom(EventSystem::Selected()); });
}

bool Arrows::Steer(Hand& hand, const Territory& land)
{
    return SteerTo(hand, &land, [] { return LandFrom(*UIManager::game()->Input()); });
}

std::vector<const Selectable*> Arrows::Missed()
{
    const auto ways = ControlsFrom(EventSystem::Selected());
    std::vector<const Selectable*> missed;
    for (const Selectable* control : ScriptPath::Reachable()) {
        // Controls with navigation turned off aren't expected to be reached, so they don't count
        // as missed. If nothing is selected, all others do.
        const bool isPassedBy = control->GetNavigation().mode == Navigation::Mode::None;
        if (!isPassedBy && std::ranges::find(ways, control, &Way<Selectable>::place) == ways.end())
            missed.push_back(control);
    }
    return missed;
}
