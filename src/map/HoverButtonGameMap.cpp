/*
 * Makes the whole board a single stop for the focus and decides which land is hovered when it
 * arrives. Step lets arrows reach the board only while there is land to choose. OnSelect then
 * keeps the hovered land, takes the one beside the control the focus came from, or leaves it to
 * CheckHovered a little later. OnDeselect undoes this, unless something open on the board still
 * needs the selection. The hovered land itself is kept by the map input, which other code moves
 * too.
 */
#include "map/HoverButtonGameMap.h"
#include "core/values/ArrayUtil.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameUnits.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "ui/elements/SubmitGate.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/HoverNumberScroller.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
// Coming from one of these, the focus goes to the land beside it.
constexpr std::array<std::string_view, 7> selectMatches = {"players", "continents", "cards",  "continent",
                                                           "button",  "btnNext",    "btnHelp"};

bool IsDeviceOnTurn()
{
    const GameControl* game = GameManager::game();
    return game && game->player() && game->isDevicePlayer();
}

// Highlighted land counts only during a turn at this device; at other times the answer is no, as
// it is without a map.
bool CanChooseLand()
{
    const Map* map = IsDeviceOnTurn() ? MapManager::Map() : nullptr;
    return map && std::ranges::any_of(map->Territories(), &Territory::Highlighted);
}

bool IsBoardBusy()
{
    const MapScreen& screen = BoardModules::Screen();
    return screen.IsAttackTrayOpen() || screen.IsDiceOpen() || (BoardModules::units && BoardModules::units->isOpen());
}
} // namespace

void HoverButtonGameMap::Created()
{
    Button::Created();
    SetMarksSelection(false); // the land under the focus glows instead
}

double HoverButtonGameMap::timeSinceHover() const
{
    return Clock::Game() - _timeOpen;
}

bool HoverButtonGameMap::IsFirstMove()
{
    const GameControl* game = GameManager::game();
    if (!game || !game->player()) return false;
    const bool isEarly = game->mode() == GameControl::eMode::claim || game->mode() == GameControl::eMode::deploy;
    return isEarly && game->player()->statsMoved <= 1 && game->player()->statsTimePlayed <= 1;
}

void HoverButtonGameMap::SetNavigationMode(Navigation::Mode mode)
{
    Navigation navigation = GetNavigation();
    navigation.mode = mode;
    SetNavigation(navigation);
}

// Arrows pass over a board without land to choose: it would send the focus back to where it came from.
void HoverButtonGameMap::Step()
{
    // While focused, the mode None set by OnSelect has to stay.
    if (IsSelected()) return;
    const auto mode = CanChooseLand() ? Navigation::Mode::Automatic : Navigation::Mode::None;
    if (GetNavigation().mode != mode) SetNavigationMode(mode);
}

void HoverButtonGameMap::OnSelect(const SelectEvent& event)
{
    Button::OnSelect(event);
    _timeOpen = Clock::Game();
    // Keeps automatic navigation from carrying the focus off the board with the next arrow;
    // OnDeselect turns it back on.
    SetNavigationMode(Navigation::Mode::None);
    if (IsBoardBusy() || !IsDeviceOnTurn() || !BoardModules::input || !UIManager::current) return;
    if (Map* map = MapManager::Map(); map && map->IsShowRegionOverlay()) {
        map->SetRegionOverlay(false);
        BoardModules::Screen().DisableContinentView();
    }
    BoardModules::RefreshMap();

    const Territory* hovered = BoardModules::input->TvOSHoveredCountry();
    if (hovered) BoardModules::input->TvOSHoveredCountry()->SetHovered(true);
    Selectable* last = UIManager::current->hoverManager->selectableLast();
    // Coming from the unit wheel, the picker has already put the remote on the land to go on from,
    // so that choice stands.
    if (hovered && (dynamic_cast<HoverButtonGameMap*>(last) || dynamic_cast<HoverNumberScroller*>(last))) return;
    // HoverBeside comes last because it already moves the hover; it must not run for a first move
    // or an unlisted control.
    if (last && !IsFirstMove() && ArrayUtil::Contains(selectMatches, last->Self().Name()) && HoverBeside(*last)) return;
    constexpr double timeToSettle = 0.3;
    Delay(*this, timeToSettle, [this] { CheckHovered(); }).OnGameTime();
}

bool HoverButtonGameMap::HoverNear(glm::vec2 place)
{
    // Without a fitting land the hover stays where it was and the caller has to find another way.
    // The map input must exist.
    Territory* country = BoardModules::input->GetClosestCountryScreen(place, {0, 0}, true);
    if (country) BoardModules::input->SetTvOSHoveredCountry(country);
    return country;
}

bool HoverButtonGameMap::HoverBeside(const Selectable& last)
{
    const glm::vec2 from = HoverManager::GetScreenPos(last.Self().Position());
    if (!HoverNear(from)) return false;
    // HoverNear has just succeeded, so there is a hovered land to read.
    const Territory& country = *BoardModules::input->TvOSHoveredCountry();
    const glm::vec2 to = HoverManager::GetScreenPos(country);
    Log::Info(fmt::format("Select new country | Last: {} | New {} | Last Position: ({:.0f}, {:.0f}) | New Position: "
                          "({:.0f}, {:.0f}) | Distance: {:.0f}",
                          last.Self().Name(), country.TerritoryInfo()->name, from.x, from.y, to.x, to.y,
                          glm::distance(from, to)));
    return true;
}

// What was chosen before may be of no use in this phase.
void HoverButtonGameMap::CheckHovered()
{
    // Runs 0.3 seconds after the focus came, when the match may have been left or a picker opened,
    // so all is checked anew.
    const bool isInMatch = UIManager::current && UIManager::current->State() == BaseScreen::eState::game;
    GameInput* input = BoardModules::input.Get();
    const Territory* hovered = isInMatch && input && !IsBoardBusy() ? input->TvOSHoveredCountry() : nullptr;
    // A land that glows is kept; otherwise the nearest fitting one takes over. Only when there is
    // none does the focus leave the board.
    if (!hovered || hovered->Highlighted() || HoverNear(HoverManager::GetScreenPos(*hovered))) return;
    Log::Warning("Can't select country: " + hovered->TerritoryInfo()->name);
    input->EscapeHoverControl(GameInput::eEscapeDirection::down);
}

void HoverButtonGameMap::OnDeselect()
{
    Button::OnDeselect();
    // Stands before the early returns, or the board would stay cut off from the arrows whenever
    // the selection is kept.
    SetNavigationMode(Navigation::Mode::Automatic);
    // A picker, a battle or the tutorial's guide, who take the focus, still need what is selected.
    if (!IsDeviceOnTurn() || !MapManager::Map() || !BoardModules::input || IsBoardBusy()) return;
    if (BoardModules::Screen().IsTutorialOpen()) return;
    if (Territory* hovered = BoardModules::input->TvOSHoveredCountry()) hovered->SetHovered(false);
    BoardModules::input->Clear();
    GameManager::UpdateState();
}

void HoverButtonGameMap::OnClick(const PointerEvent& event)
{
    // With the gate closed the press is dropped, not put off.
    if (SubmitGate::IsOpen()) Button::OnClick(event);
}

void HoverButtonGameMap::OnSubmit()
{
    if (SubmitGate::IsOpenTo(Self())) Button::OnSubmit();
}
