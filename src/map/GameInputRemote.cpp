/*
 * Moves a hover from land to land with stick and arrows, and passes the focus to the screen's
 * controls where no land follows. ProcessHover is the way in: it repairs the focus, waits until
 * the map button has been hovered for a moment, picks a first country, then handles Submit and the
 * stick. MoveHover paces the steps and asks GetNextCountry; without a result it may call
 * EscapeHoverControl, which wraps to the other side or leaves the board. Closest does the choosing
 * on screen positions, among the land that GetHoverableCountries allows in the current phase.
 */
#include "core/device/Platform.h"
#include "core/values/ArrayUtil.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/controls/EventSystem.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/GameUnits.h"
#include "map/HoverButtonGameMap.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <array>
#include <fmt/format.h>
#include <numbers>

// How stick, arrows and Return choose land on TVs.

namespace {
constexpr glm::vec2 referenceScreen(1280, 720);
constexpr float reach = 700; // beyond it all land is equally far
constexpr float aim = glm::radians(50.0f);

bool IsSideways(glm::vec2 direction)
{
    return std::abs(direction.x) >= std::abs(direction.y);
}

float AngleOf(glm::vec2 direction)
{
    return std::atan2(direction.y, direction.x);
}

float TurnBetween(float a, float b)
{
    // The remainder lies between minus and plus pi, so 170 and -170 degrees are 20 apart and not
    // 340.
    const float turn = std::abs(std::remainder(a - b, 2 * std::numbers::pi_v<float>));
    return turn;
}

// In that direction or at most so far aside of it. Without a direction the nearest one.
Territory* Closest(const TerritoryList& countries, glm::vec2 viewport, glm::vec2 direction, float aside,
                   const Territory* ignored)
{
    const bool isAimed = direction != glm::vec2(0);
    Territory* best = nullptr;
    float highest = 0;
    for (Territory* country : countries) {
        if (!country->Highlighted() || country == ignored) continue;
        const glm::vec2 way = HoverManager::GetScreenPos(*country) - viewport;
        const float turn = isAimed ? TurnBetween(AngleOf(way), AngleOf(direction)) : 0;
        if (turn > aside) continue;
        // Falls from 1 at the start to 0 at a distance of 700 or more.
        const float near = 1 - Maths::Clamp(glm::length(way) / reach, 0, 1);
        // Distance outweighs direction. Land 350 away scores 8 + 1 = 9 straight ahead and 8 at the
        // limit of the angle, while land 280 away scores 9.6 even at that limit.
        const float score = near * 16 + (1 - turn / aside) * 2 * near;
        // An equal score replaces the earlier find, so among land beyond reach, where all scores
        // are 0, the last in the list wins.
        if (best && score < highest) continue;
        best = country;
        highest = score;
    }
    return best;
}

// What the four arrows don't lead to from there, because other land is always closer.
TerritoryList Missed(TerritoryList countries, const Territory& from)
{
    constexpr std::array<glm::vec2, 4> arrows = {{{0, 1}, {0, -1}, {-1, 0}, {1, 0}}};
    std::vector<const Territory*> reached = {&from};
    // A flood over the board: the list grows while it is walked, so it needs an index, as
    // push_back may invalidate iterators. It ends when the arrows lead to nothing new from any
    // land in it.
    for (std::size_t i = 0; i < reached.size(); ++i)
        for (const glm::vec2 arrow : arrows) {
            const Territory* next = Closest(countries, HoverManager::GetScreenPos(*reached[i]), arrow, aim, reached[i]);
            if (next && !ArrayUtil::Contains(reached, next)) reached.push_back(next);
        }
    std::erase_if(countries, [&reached](const Territory* country) { return ArrayUtil::Contains(reached, country); });
    return countries;
}

HoverManager* CurrentHover()
{
    return UIManager::current ? UIManager::current->hoverManager.get() : nullptr;
}
} // namespace

void GameInput::ProcessHover()
{
    constexpr double timeToSettle = 0.2;
    const GameControl* game = GameManager::game();
    if (!game || !game->player()) return;
    // Has to come before the hover check below, which fails while the focus is lost and would then
    // keep it from being repaired.
    RepairFocus();
    if (BoardModules::units && BoardModules::units->isOpen()) return;
    if (!_hoverMapButton || !_hoverMapButton->isHovered() || !_hoverMapButton->IsEnabled() ||
        _hoverMapButton->timeSinceHover() <= timeToSettle)
        return;
    if (!game->isDevicePlayer()) {
        if (UIManager::current->CurrentTray() == eTray::gameStatus) EscapeHoverControl(eEscapeDirection::down);
        return; // to that panel's button, once it is there
    }
    // The first hover is the land nearest to the centre at (640, 360); a zero direction makes
    // Closest ignore angles. Stick and Submit count from the next call on.
    if (!_tvOSHoveredCountry)
        return SetTvOSHoveredCountry(GetClosestCountryScreen(referenceScreen / 2.0f, {0, 0}, true));

    if (Input::IsPressed("Submit") && UIManager::TvOSInput())
        OnClickCountry(_tvOSHoveredCountry.Get(), _tvOSHoveredCountry->StartPosition(), false);
    // Tested again because OnClickCountry has run since the first test, and MoveHover dereferences
    // the hover.
    if (_tvOSHoveredCountry) MoveHover({Input::Axis("Horizontal"), Input::Axis("Vertical")});
    _updateLabel = true;
}

void GameInput::MoveHover(glm::vec2 stick)
{
    // A push steps at once, then a held stick repeats. Pushed at 1.00, it steps; the first call
    // from about 1.25 on only clears the flag, and the call after that steps again. Letting go
    // resets the wait, so quick single pushes aren't held back.
    constexpr double timeBetweenMoves = 0.25;
    const double now = Clock::Unscaled();
    if (glm::length(stick) <= 0.5f) {
        _isHoverCountry = false;
        _isHoverCountryTime = now;
        return;
    }
    if (_isHoverCountry) {
        if (now - _isHoverCountryTime < timeBetweenMoves) return;
        _isHoverCountryTime = now;
        _isHoverCountry = false;
        return;
    }
    // Set before the search, so that leaving the board also has to wait before it can repeat.
    _isHoverCountry = true;
    if (Territory* next = GetNextCountry(*_tvOSHoveredCountry, stick)) return SetTvOSHoveredCountry(next);
    // With an attacker selected, up and down stay on the board when no land follows; left and
    // right still wrap around.
    const bool isChoosingTarget = GameManager::game()->mode() == GameControl::eMode::combat && selectionCount() == 1;
    if (IsSideways(stick))
        EscapeHoverControl(eEscapeDirection::sides);
    else if (!isChoosingTarget)
        EscapeHoverControl(stick.y < 0 ? eEscapeDirection::down : eEscapeDirection::up);
}

// Layers that stayed frozen, or a focus on what is gone, would leave the remote without effect.
void GameInput::RepairFocus()
{
    constexpr double timeBetween = 0.5;
    const OverlayScreen* overlay = UIManager::overlay();
    HoverManager* hover = CurrentHover();
    if (!hover || !overlay || overlay->Popup()->isOpen() || overlay->Tooltip()->isOpen()) return;
    const eTray tray = UIManager::current->CurrentTray();
    if ((tray != eTray::none && tray != eTray::gameStatus) || BoardModules::Screen().IsTutorialOpen()) return;
    // The time is taken only after the checks above have passed, so calls made while a popup or
    // tray is open don't use up the interval.
    if (Clock::Unscaled() - _lastUnfreezeAllDetect < timeBetween) return;
    _lastUnfreezeAllDetect = Clock::Unscaled();
    if (hover->CountFreezeLayers() > 0) {
        Log::Info("Unfreeze all");
        hover->DisableFreezeAll();
    }
    const Object* selected = EventSystem::Selected();
    if (selected && !selected->IsActiveInTree() && _hoverMapButton) {
        Log::Info("Assign focus to map");
        hover->SetFocus(_hoverMapButton.Get());
    }
}

void GameInput::SetTvOSHoveredCountry(Territory* country)
{
    if (_tvOSHoveredCountry) _tvOSHoveredCountry->SetHovered(false);
    // The old country stays stored although its hover is off, so the escape can still start from
    // its place on the screen.
    if (!country) return EscapeHoverControl(eEscapeDirection::down);
    if (!country->Highlighted() && !country->Selected()) {
        Log::Warning(fmt::format("Country not tvOS hoverable | Country: {} | Highlighted: {} | Slected: {}",
                                 country->TerritoryInfo()->name, country->Highlighted(), country->Selected()));
        // Land that can't be hovered is replaced by the nearest highlighted one, measured on the
        // board and not on the screen.
        country = GetClosestCountryWorld(country->StartPosition());
        if (!country) return EscapeHoverControl(eEscapeDirection::down);
    }
    _tvOSHoveredCountry = country;
    if (Platform::isTvOS()) country->SetHovered(true);
}

void GameInput::EscapeHoverControl(eEscapeDirection direction)
{
    if (!Platform::isTvOS()) return;
    const glm::vec2 place =
        _tvOSHoveredCountry ? HoverManager::GetScreenPos(*_tvOSHoveredCountry) : referenceScreen / 2.0f;
    if (direction == eEscapeDirection::sides) { // to the far side of the board
        if (!_tvOSHoveredCountry) return;
        // From x = 900 the search starts at x = 0 on the same height and looks right. If it finds
        // nothing, SetTvOSHoveredCountry receives null and escapes down, which doesn't come back
        // here, so the two can't call each other endlessly.
        const bool isRight = place.x > referenceScreen.x / 2;
        return SetTvOSHoveredCountry(
            GetClosestCountryScreen({isRight ? 0 : referenceScreen.x, place.y}, {isRight ? 1 : -1, 0}, false));
    }
    HoverManager* hover = CurrentHover();
    // Screen y grows upwards: 720 is the upper edge and 0 the lower one. The x of the hovered land
    // is kept, so the focus goes to a control near its column.
    const float edge = direction == eEscapeDirection::up ? referenceScreen.y : 0;
    if (hover) hover->SetFocus(hover->GetCloseSelectable(glm::vec2(place.x, edge)));
}

TerritoryList GameInput::GetHoverableCountries() const
{
    const GameControl* game = GameManager::game();
    const Map* map = MapManager::Map();
    if (!map) return {};
    if (!game || game->mode() != GameControl::eMode::combat || selectionCount() != 1)
        return TerritoryList::Of(map->UnblockedCountries());
    // While a target is being chosen, only the enemies of the selected land and that land itself
    // can be hovered.
    TerritoryList countries = selectionFirst()->Enemies();
    countries.insert(countries.begin(), selectionFirst());
    return countries;
}

Territory* GameInput::GetClosestCountryScreen(glm::vec2 viewport, glm::vec2 direction, bool isIgnoreCurrent) const
{
    return Closest(GetHoverableCountries(), viewport, direction, aim,
                   isIgnoreCurrent ? nullptr : _tvOSHoveredCountry.Get());
}

// A direction in which nothing lies leads to land that would stay out of reach. Left and right do so wherever that
// lies; up and down don't lead back, as they are also the way out to the controls.
Territory* GameInput::GetNextCountry(const Territory& from, glm::vec2 direction) const
{
    // 85 degrees stays below a right angle, so up and down never pick land that lies behind.
    constexpr float anywhere = glm::radians(180.0f), notBack = glm::radians(85.0f);
    const TerritoryList countries = GetHoverableCountries();
    const glm::vec2 place = HoverManager::GetScreenPos(from);
    // Land within 50 degrees always goes first; only when there is none does the wider search
    // among the missed land run.
    if (Territory* next = Closest(countries, place, direction, aim, &from)) return next;
    return Closest(Missed(countries, from), place, direction, IsSideways(direction) ? anywhere : notBack, &from);
}

Territory* GameInput::GetClosestCountryWorld(const glm::vec3& origin) const
{
    Territory* best = nullptr;
    float nearest = 0;
    for (Territory* country : GetHoverableCountries()) {
        if (!country->Highlighted()) continue;
        // Capped, so everything farther than reach counts as equally far, and the last such land
        // in the list is taken.
        const float distance = std::min(glm::distance(country->StartPosition(), origin), reach);
        if (best && distance > nearest) continue;
        best = country;
        nearest = distance;
    }
    return best;
}
