/*
 * Turns the target text of a tutorial step into one of three things: a half of the overlay, a list
 * of lands or a screen element. The constructor picks the kind and looks it up once, and a lookup
 * that finds nothing leaves the target empty. Area and IsAt work out the place anew on each call
 * from what was stored, so their results follow a moving camera or element.
 */
#include "screens/game/help/GameTutorialTarget.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "match/board/Region.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/help/GameMapArea.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

using eArrowPoints = DTutorial::eArrowPoints;

namespace {
Territory* FirstEnemy(Territory& land)
{
    const auto enemies = land.Enemies();
    return enemies.empty() ? nullptr : enemies.front();
}
} // namespace

// The step's arrow side is only a default: FindContinent and FindFighter replace it when they know
// better. A fighter as subject goes before a part name, so the target text isn't looked up on the
// screen then.
GameTutorialTarget::GameTutorialTarget(const DTutorial& step, const GameScreen& screen) : _arrowPoints(step.arrowPoints)
{
    using enum DTutorial::eSubject;
    const std::string_view target = step.target;
    if (target == "mapTop") {
        _half = Half::upper;
    } else if (target == "mapBottom") {
        _half = Half::lower;
    } else if (target.starts_with("continent")) {
        FindContinent();
    } else if (target.starts_with("region")) {
        FindLand(step);
    } else if (step.subject == ownFighter || step.subject == otherFighter) {
        FindFighter(step.subject == ownFighter, screen);
    } else if (target == "btnHelp") {
        _element = UIManager::overlay()->HelpButton()->Self();
    } else if (!target.empty()) {
        _element = screen.FindPart(target);
    }
}

void GameTutorialTarget::FindContinent()
{
    if (!BoardModules::input || !BoardModules::input->lastClaimedContinent) return;
    _continent = BoardModules::input->lastClaimedContinent;
    for (Territory* land : _continent->UnblockedTerritories()) _land.emplace_back(land);
    _arrowPoints = eArrowPoints::right; // beside it, or beyond it at the edge of the picture
}

void GameTutorialTarget::FindLand(const DTutorial& step)
{
    const GameInput* input = BoardModules::input.Get();
    // "region:Enemy" has its colon at 6, so the name starts at 7 and is "Enemy". Without a colon
    // npos + 1 wraps to 0 and the whole target is the name.
    const std::string_view name = step.target.substr(std::min(step.target.find(':') + 1, step.target.size()));
    Territory* found = nullptr;
    if (!input || !input->selectionCount()) {
        found = MapManager::GetCountry(name);
    } else if (name == "Selected") {
        found = input->selectionFirst();
    } else if (name == "Enemy") {
        found = FirstEnemy(*input->selectionFirst());
    } else if (name == "loser") {
        // When the first selected land is the device player's own, the other end of the selection
        // is meant, otherwise the first itself.
        const Player* first = input->selectionFirst()->Player();
        found = first && first->isDevice() ? input->selectionLast() : input->selectionFirst();
    }
    if (found) _land.emplace_back(found);
}

// One of the two who fight: the player's own side, or the other one.
void GameTutorialTarget::FindFighter(bool isOwn, const GameScreen& screen)
{
    const GameAttackPlayersSideInfo& left = screen.AttackPlayers()->LeftInfo();
    const bool isOwnLeft = left.Player() && left.Player()->isDevice();
    // Own side on the left and the other one asked for: false == true, so right. A left side
    // without a player counts as not own.
    const bool isLeft = isOwn == isOwnLeft;
    const GameAttackPlayersSideInfo& side = isLeft ? left : screen.AttackPlayers()->RightInfo();
    _element = side.Self().Find("Tutorial Target");
    _arrowPoints = isLeft ? eArrowPoints::left : eArrowPoints::right;
}

bool GameTutorialTarget::IsEmpty() const
{
    return _half == Half::none && _land.empty() && !_element;
}

// Halves meet at y 0 of the overlay's space: an inside from (-500, -300) to (500, 300) has its
// upper half from (-470, 0) to (470, 270). An element goes through pixels, which its own space and
// the overlay's have in common.
Rect GameTutorialTarget::Area(const Rectangle& overlay) const
{
    constexpr float mapMargin = 30, elementMargin = 15;
    const Rect all = overlay.Inside();
    if (_half == Half::upper) return {{all.low.x + mapMargin, 0}, all.high - mapMargin};
    if (_half == Half::lower) return {all.low + mapMargin, {all.high.x - mapMargin, 0}};
    if (!_land.empty()) return LandArea(overlay);
    if (!_element) return {};
    const Rect pixels = _element->OwnRectangle()->Pixels();
    return Rect{overlay.FromPixel(pixels.low), overlay.FromPixel(pixels.high)}.Grown(elementMargin);
}

// Beside land that is selected already, one of its opponents is meant.
bool GameTutorialTarget::IsAt(glm::vec2 pixel, const Rectangle& overlay) const
{
    const bool isInside = Area(overlay).Contains(overlay.FromPixel(pixel));
    if (_element) return isInside;
    Territory* land = MapDisplay::GetCountry(pixel);
    const Territory* single = SingleLand();
    if (!land) return false;
    // Here the area no longer matters: an enemy may lie well outside the opening around the
    // selected land.
    if (single && single->Selected()) return std::ranges::count(single->Enemies(), land) > 0;
    return isInside && (single ? land == single : land->Highlighted());
}

Rect GameTutorialTarget::LandArea(const Rectangle& overlay) const
{
    constexpr float margin = 10;
    Rect area;
    for (const Ref<Territory>& land : _land) {
        const Rect one = land ? GameMapArea::Of(*land, overlay) : Rect();
        if (one.IsEmpty()) continue;
        // The first rectangle found replaces the empty start instead of being merged with it, so
        // the start's corners can't stretch the result.
        area = area.IsEmpty() ? one : Rect{glm::min(area.low, one.low), glm::max(area.high, one.high)};
    }
    // Growing an empty area would give it a size, and callers take an empty one to mean that there
    // is nothing to light up.
    return area.IsEmpty() ? Rect() : area.Grown(margin);
}
