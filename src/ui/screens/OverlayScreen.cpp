/*
 * Registers the overlay's modules and dialogs and runs the help, next and back buttons and the
 * darkness below the dialogs. Init fills Modules(), the list that the later searches for dialogs
 * walk, and then sets up the buttons. Clicks are passed on to UIManager::current. Two flags hold
 * the wanted state of next and back, and a request that differs from its flag starts a slide.
 */
#include "ui/screens/OverlayScreen.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Log.h"
#include "engine/canvas/Image.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

namespace {
constexpr float buttonShown = 50, buttonHidden = 250, atRest = 0.1f;
constexpr double slideTime = 0.25;
} // namespace

void OverlayScreen::Init()
{
    BaseScreen::Init();
    _popup = Get<OverlayPopup>("popup");
    _tooltip = Get<OverlayTooltip>("tooltip");
    _title = Get<OverlayTitle>("title");
    _spinner = Get<OverlaySpinner>("spinner");
    for (BaseModule* module : {static_cast<BaseModule*>(_popup.Get()), static_cast<BaseModule*>(_tooltip.Get()),
                               static_cast<BaseModule*>(_title.Get()), static_cast<BaseModule*>(_spinner.Get())}) {
        AddModule(module);
        if (module) module->SetCanAutoScroll(false);
    }
    // Switched-off dialogs are included, since Module and CloseDialogs look through the registered
    // modules.
    for (OverlayModule* dialog : Self().GetBelow<OverlayModule>(Inactive::Include)) {
        AddModule(dialog);
        if (dialog->OverlayTray() != eTray::none) AddTray(dialog->OverlayTray(), *dialog, false, dialog->Self());
        if (dialog->StartsHidden()) dialog->Hide();
    }
    if (_tooltip) _tooltip->Place().Fill();
    SetUpButtons();
}

void OverlayScreen::SetUpButtons()
{
    _helpButton = Get<HoverButton>("btnHelp");
    _nextButton = Get<HoverButton>("btnNext");
    _backButton = Get<HoverButton>("btnBack");
    _nextButtonIcon = Get<Image>("btnNext/room/arrow/icon");
    _nextButtonArrow = Get("btnNext/room/arrow");
    _helpButton->hover().scaleHover = 1.75f;
    _helpButton->hover().scalePulse = 2;
    for (HoverButton* button : {_helpButton.Get(), _nextButton.Get(), _backButton.Get()})
        button->hover().canTriggerAutoscroll = false;
    _helpButton->Clicked.Add(*this, [] {
        if (UIManager::current) UIManager::current->OnHelpPressed();
    });
    // A click counts only once the button has arrived, within 0.1 units of its place, and while no
    // screens change: at 50.3 the next button ignores it, at 50.05 it obeys. The check also
    // assures the handlers below that UIManager::current isn't null.
    auto isAtRest = [](const HoverButton& button, float x) {
        return UIManager::current && !UIManager::IsTransitioning() &&
               std::abs(button.Place().AnchoredPosition().x - x) < atRest;
    };
    _nextButton->Clicked.Add(*this, [this, isAtRest] {
        if (!isAtRest(*_nextButton, buttonShown)) return;
        GameData::audio().sfx_UiNextButton()->Play();
        UIManager::current->OnNextButtonPressed();
    });
    _backButton->Clicked.Add(*this, [this, isAtRest] {
        if (!isAtRest(*_backButton, -buttonShown)) return;
        GameData::audio().sfx_UiBackButton()->Play();
        UIManager::current->OnBackButtonPressed();
    });
    // SetButtonVisibility skips a state that the flag already has, and both flags start as false.
    // Set to true first, they let the next two calls really send the buttons to 250 and -250.
    _isNextVisible = _isBackVisible = true;
    SetButtonVisibility(true, false);
    SetButtonVisibility(false, false);
    _nextButtonTween.Complete(); // nobody is to see them leave
    _backButtonTween.Complete();
    // Dialogs lie above what belongs to the screen below them.
    for (Object* part : {&_title->Self(), &_helpButton->Self(), &_backButton->Self(), &_nextButton->Self()})
        part->SetIndex(0);
    if (Object* edges = Self().Find("edges")) { // of a TV's picture
        if (Platform::isTvOS())
            edges->SetIndex(-1);
        else
            edges->Destroy();
    }
}

// The icon is set before the flag is compared, so a next button that is already visible can change
// between the two arrows without sliding again.
void OverlayScreen::SetButtonVisibility(bool next, bool visible, bool isNextPlayGame)
{
    if (next) {
        if (visible && _nextButtonIcon)
            _nextButtonIcon->SetSprite(isNextPlayGame ? "icon_arrow_play" : "icon_arrow_right");
        if (visible != _isNextVisible) ShowNext(visible);
    } else if (visible != _isBackVisible) {
        _isBackVisible = visible;
        Slide(*_backButton, _backButtonTween, visible ? -buttonShown : -buttonHidden, visible);
    }
}

void OverlayScreen::ShowNext(bool visible)
{
    _isNextVisible = visible;
    Slide(*_nextButton, _nextButtonTween, visible ? buttonShown : buttonHidden, visible);
    if (!visible) return _nextButtonArrowTween.Pause();
    // The arrow's loop is paused with the button, not thrown away, and goes on here; it is built
    // anew only when there is none.
    if (_nextButtonArrowTween.IsActive()) return _nextButtonArrowTween.Resume();
    _nextButtonArrow->SetLocalPosition({-25, 5, 0});
    const DAnimationCurve& curve = *GameData::ani().nextButton();
    _nextButtonArrowTween =
        TweenerExtentions::SetCurve(Tween::LocalX(*_nextButtonArrow, 0, curve.duration), curve, "x");
    _nextButtonArrowTween.SetLoops(-1);
}

void OverlayScreen::Slide(HoverButton& button, Tween& tween, float x, bool visible)
{
    // A hide still under way would otherwise switch the button off at its end, though it was asked
    // to show again meanwhile.
    tween.Kill();
    if (visible) button.Self().SetActive(true);
    tween = Tween::AnchoredPosition(button.Place(), {x, 0}, slideTime).InWholeUnits();
    if (!visible) tween.OnDone([button = Ref<HoverButton>(button)] { button->Self().SetActive(false); });
}

void OverlayScreen::SetHelpVisible(bool visible)
{
    UIManager::SetUIObjectActive(_helpButton.Get(), visible);
    if (visible)
        MoveHelp(UIManager::current && UIManager::current->State() == eState::game ? HelpPosition::TopLeft
                                                                                   : HelpPosition::TopRight);
}

void OverlayScreen::MoveHelp(HelpPosition position)
{
    if (!_helpButton) return;
    _helpAt = position;
    Rectangle& place = _helpButton->Place();
    if (position == HelpPosition::TopRight) {
        place.SetAnchors({1, 1});
        place.SetAnchoredPosition({-57, -57});
        // Left of what the dialogs have there
        for (const Ref<BaseModule>& module : Modules()) {
            const auto* dialog = dynamic_cast<const OverlayModule*>(module.Get());
            const Selectable* beside = dialog ? dialog->ScreenButton() : nullptr;
            if (!beside || !beside->Self().IsActiveInTree()) continue;
            // The button's left edge, measured from the overlay's right edge. With that edge at
            // 600 and a button 80 wide around 540 it is 540 - 40 - 600 = -100, so help moves from
            // -57 to -157. Of several buttons the one furthest left decides.
            const float left =
                beside->Place().CenterIn(Place()).x - beside->Place().Width() / 2 - Place().Inside().high.x;
            place.SetAnchoredX(std::min(place.AnchoredPosition().x, left - 57));
        }
    } else if (position == HelpPosition::TopLeft) {
        // Only in a game without header buttons does help stand at 57; otherwise it keeps 100
        // units more to the left edge.
        bool isBesideHeader = !UIManager::current || UIManager::current->State() != eState::game ||
                              UIManager::current->ShowsHeaderButtons();
        place.SetAnchors({0, 1});
        place.SetAnchoredPosition({isBesideHeader ? 157 : 57, -57});
    }
}

void OverlayScreen::FadeScreen(bool isVisible, double duration, double delay)
{
    // A dropped request isn't remembered: the popup or tooltip that still needs the dark has to
    // ask again when it closes, and must by then report that it needs it no more.
    if (!isVisible && ((_popup && _popup->NeedsDarkness()) || (_tooltip && _tooltip->NeedsDarkness()))) return;
    const DAnimationCurve& curve = *(isVisible ? GameData::ani().trayOpen() : GameData::ani().trayClose());
    if (_trayBkg) DoFade(*_trayBkg, isVisible, curve, "fade", delay);
}

// The title, the tooltip and the spinner are no OverlayModule, so the loop passes them by.
void OverlayScreen::CloseDialogs()
{
    if (CurrentTray() != eTray::none) CloseTray(CurrentTray());
    for (const Ref<BaseModule>& module : Modules())
        if (auto* dialog = dynamic_cast<OverlayModule*>(module.Get());
            dialog && dialog->CoversScreens() && dialog->IsModuleOpen())
            dialog->CloseModule();
}

bool OverlayScreen::IsAccountDetailsModuleOpened() const
{
    for (const Ref<BaseModule>& module : Modules())
        if (auto* dialog = dynamic_cast<OverlayModule*>(module.Get());
            dialog && dialog->IsAccountDetails() && dialog->IsModuleOpen())
            return true;
    return false;
}

// What stands later on the overlay lies above; all screens lie below it.
bool OverlayScreen::IsCovered(const Object& element) const
{
    // Climbs to the child of the overlay that holds the object and gives its index, or -1 for an
    // object outside the overlay. An element under child 3 is covered by an open dialog at 5; one
    // inside that dialog isn't, as 5 is not above 5; one at -1 lies below them all.
    const auto placeOf = [this](const Object* object) {
        while (object && object->Parent() != &Self()) object = object->Parent();
        return object ? object->Index() : -1;
    };
    return std::ranges::any_of(Modules(), [&](const Ref<BaseModule>& module) {
        const auto* dialog = dynamic_cast<OverlayModule*>(module.Get());
        return dialog && dialog->CoversScreens() && dialog->IsModuleOpen() &&
               placeOf(&dialog->Self()) > placeOf(&element);
    });
}

bool OverlayScreen::TakesKeysFrom(const Object& element) const
{
    // The popup and the tooltip count wherever the element lies; only for dialogs does the order
    // matter.
    return _popup->IsVisible() || _tooltip->isOpen() || IsCovered(element);
}

void OverlayScreen::OnScreenTrayClosed(eTray tray)
{
    Log::Error("[OnScreenTrayClosed] Tray: " + EnumUtil::ToString(tray));
}
