/*
 * Shows a turning picture with a text and, if asked to block, holds back clicks and keys until it
 * is closed. Open and Close fade the same group through _panelTween, so each first kills what the
 * other has begun. In between, OnUpdate turns the picture, holds the selection and makes room for
 * the popup. An Open while it is already open changes the text and nothing else.
 */
#include "ui/screens/OverlaySpinner.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/controls/EventSystem.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

void OverlaySpinner::Init()
{
    BaseModule::Init();
    _group = Self().Get<Group>();
    _spinner = Get("bkg/imgSpinner");
    _txt = Get<Label>("bkg/txt");
    _isOpen = false;
    Hide();
    _group->SetInteractable(false);
    _group->SetBlocksInput(false);
}

void OverlaySpinner::Open(bool isFadeScreen, bool isBlockControl, const DTranslation* copy,
                          const std::vector<std::string>& arguments)
{
    Open(isFadeScreen, isBlockControl, false, copy, arguments);
}

void OverlaySpinner::Open(bool isFadeScreen, bool isBlockControl, bool isMasked, const DTranslation* copy,
                          const std::vector<std::string>& arguments)
{
    _txt->SetText(copy->Vars(arguments));
    if (_isOpen) return;
    _isOpen = true;
    if (isFadeScreen) UIManager::overlay()->FadeScreen(true);
    // A closing fade still under way would otherwise end by letting input through below the
    // reopened spinner.
    _panelTween.Kill();
    Show();
    _group->SetInteractable(isBlockControl);
    _group->SetBlocksInput(isBlockControl);
    _group->SetAlpha(0);
    const DAnimationCurve& curve = *GameData::ani().trayOpen();
    _panelTween = TweenerExtentions::SetCurve(Tween::Alpha(*_group, 1, curve.duration * 2), curve, "fade", 0.5);
    HoldKeys();
}

bool OverlaySpinner::TakesInput() const
{
    return _isOpen && _group->BlocksInput();
}

// Keys go to what is selected: to the spinner, which does nothing with them.
void OverlaySpinner::HoldKeys()
{
    // This runs with each update, too, so a selection made meanwhile is taken back and becomes the
    // one to restore. Without the second check the spinner would remember itself.
    if (!TakesInput() || EventSystem::Selected() == &Self()) return;
    _selectedBefore = EventSystem::Selected();
    EventSystem::Select(&Self());
}

void OverlaySpinner::OnUpdate()
{
    if (!_isOpen) return;
    HoldKeys();
    glm::vec3 turn = _spinner->LocalEuler();
    // One full turn a second: 7.2 degrees in a frame of 0.02 seconds.
    _spinner->SetLocalEuler(turn + glm::vec3(0, 0, 360 * Clock::Delta()));
    StayBelowPopup();
}

// A popup hangs from the top edge, and reaches below the middle of a narrow window.
void OverlaySpinner::StayBelowPopup()
{
    constexpr float gap = 36;
    const OverlayPopup& popup = *UIManager::overlay()->Popup();
    Rectangle& place = *Get<Rectangle>("bkg");
    // In a window 600 high, a popup of 300 and a panel of 100 give 300 - 300 - 36 - 50 = -86, so
    // the panel moves down by 86. At 800 the result is 14, and it stays in the middle.
    const float highest = UIManager::Height() / 2 - popup.Place().Height() - gap - place.Height() / 2;
    place.SetAnchoredY(popup.IsOpen() ? std::min(0.0f, highest) : 0);
}

void OverlaySpinner::Close(bool timeScaleIndependant)
{
    if (!_isOpen) return;
    _isOpen = false;
    // If something else has been selected since the last update, that choice stands.
    if (EventSystem::Selected() == &Self()) EventSystem::Select(_selectedBefore.Get());
    UIManager::overlay()->FadeScreen(false);
    _panelTween.Kill();
    Hide();
    _group->SetInteractable(false);
    const DAnimationCurve& curve = *GameData::ani().trayClose();
    _panelTween = TweenerExtentions::SetCurve(Tween::Alpha(*_group, 0, curve.duration / 2), curve, "fade");
    if (!timeScaleIndependant) _panelTween.OnGameTime();
    _panelTween.OnDone([this] { _group->SetBlocksInput(false); });
}
