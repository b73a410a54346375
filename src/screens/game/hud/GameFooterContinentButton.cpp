/*
 * Switches the map's region overlay from a press. Step turns it on once the pointer has been down
 * longer than the threshold, and OnPointerUp then turns it off; a shorter press flips it and plays
 * a sound. On tvOS a click flips it instead.
 */
#include "screens/game/hud/GameFooterContinentButton.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/controls/Button.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchTroopTray.h"

static bool IsShown()
{
    return MapManager::Map() && MapManager::Map()->IsShowRegionOverlay();
}

void GameFooterContinentButton::Show(bool isShown)
{
    // Step repeats this call while the button is held, so the map is told of changes only.
    if (MapManager::Map() && IsShown() != isShown) MapManager::Map()->SetRegionOverlay(isShown);
}

void GameFooterContinentButton::Created()
{
    _button = Self().Get<Button>();
    if (Platform::isTvOS()) _clicked = _button->Clicked.Add([] { Show(!IsShown()); });
}

void GameFooterContinentButton::OnPointerDown(const PointerEvent& event)
{
    if (Platform::isTvOS() || !_button->IsInteractable()) return;
    _timeDown = Clock::Unscaled();
    _isDown = true;
}

void GameFooterContinentButton::Step()
{
    if (Platform::isTvOS()) return;
    _button->SetInteractable(!MatchHost::TroopTray().IsOpen());
    if (_isDown && Clock::Unscaled() - _timeDown > TIME_HOLD_THRESHOLD) Show(true);
}

void GameFooterContinentButton::OnPointerUp(const PointerEvent& event)
{
    // The press ends even if the button was disabled meanwhile, or Step would go on showing the
    // overlay.
    if (!std::exchange(_isDown, false) || !_button->IsInteractable()) return;
    if (Clock::Unscaled() - _timeDown > TIME_HOLD_THRESHOLD) return Show(false);
    Show(!IsShown());
    GameData::audio().sfx_GameTapContinents()->Play();
}
