/*
 * Builds the screens, moves between them and handles the back key, window changes and pointer
 * hits. Build makes the canvases, adds screens and dialogs, and Init then files the screens by
 * state. Goto checks a request and starts Change, which fades to black, exits the old screen,
 * enters the new one and fades back. Change records the way in listPrevious, newest first, from
 * which Back and BackTo take their targets. Nearly all of this state is static, so there is meant
 * to be one manager at a time.
 */
#include "ui/screens/UIManager.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/ListCache.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/base/Log.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TextField.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "ui/elements/Backdrop.h"
#include "ui/elements/UIElementMatrix.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/widgets/NumberScroller.h"
#include <algorithm>
#include <fmt/format.h>
#include <map>

Ref<UIManager> UIManager::instance;
Ref<BaseScreen> UIManager::current;
UIManager::eState UIManager::last = eState::loading;
std::vector<Ref<BaseScreen>> UIManager::listPrevious;
bool UIManager::backButtonEnabled = true;
bool UIManager::_isTransitioning = false, UIManager::_tvOSInput = true;
double UIManager::_timeLastGoto = 0;

namespace {
using eState = UIManager::eState;
using eTray = BaseTray::eTray;
constexpr std::size_t mostPrevious = 20;
constexpr double backKeyPause = 0.75, tooltipPause = 0.15; // seconds
constexpr double timeOnBlack = 0.05;
constexpr int overlayOrder = 3, fadeOrder = 9; // between them: what a tooltip lifts, and its bubble

std::map<eState, Ref<BaseScreen>> states;
Ref<Image> imgFade;
Tween fading;
RoutineHandle lastGoto;
int changes = 0;                        // counts the changes begun
eState lastTargetCall = eState::unkown; // of the latest Goto, whatever became of it

Canvas& AddCanvas(const char* name, Object& root, int order)
{
    Canvas& canvas = Object::New(name, &root).Add<Canvas>();
    canvas.SetOrder(order);
    return canvas;
}

std::string NameOf(const BaseScreen* screen)
{
    return screen ? EnumUtil::ToString(screen->State()) : "null";
}

// The class behind the pointer, not BaseScreen. The screen must not be null, unlike in NameOf;
// Goto makes sure of that before it asks.
std::string ClassOf(const BaseScreen* screen)
{
    return TypeName(typeid(*screen));
}

bool IsWithoutBackground(eState target)
{
    return target == eState::game || target == eState::settingsPlayers || target == eState::gameEnd ||
           target == eState::settings || target == eState::mapSettings || target == eState::customization ||
           target == eState::mapPreview;
}

// Nothing would work. Developers see at once that it isn't only slow.
void ReportNoScreens(Object& root)
{
    for (int i = 0; Platform::isDevelopment() && i < root.ChildCount(); ++i) {
        Log::Info(fmt::format("{} / {} Disable {}", i, root.Name(), root.Child(i).Name()));
        root.Child(i).SetActive(false);
    }
    Log::Error("No UI states were found below " + root.Name(), &root);
}

// Trays that the back key doesn't close by itself. With one of these the key goes on to the
// overlay's dialogs and trays and then to the screen.
bool StaysOnBackKey(eTray tray)
{
    return tray == eTray::none || tray == eTray::gameStatus || tray == eTray::gameAttackTray ||
           tray == eTray::gameAnnouncement || tray == eTray::gamePause || tray == eTray::endFriends;
}
} // namespace

// The order matters: AddDialog puts dialogs into overlays that AddScreen has made, and Init finds
// only screens that exist by then.
UIManager& UIManager::Build(std::span<const std::string_view> layouts, std::span<const std::string_view> dialogs)
{
    UIManager& manager = Make(nullptr);
    for (std::string_view layout : layouts) manager.AddScreen(layout);
    for (std::string_view layout : dialogs) manager.AddDialog(layout);
    Init();
    return manager;
}

UIManager& UIManager::Make(Object* parent)
{
    Object& root = Object::New("ui", parent);
    UIManager& manager = root.Add<UIManager>();
    manager._mainCanvas = AddCanvas("main", root, 0);
    manager._overlayCanvas = AddCanvas("overlay", root, overlayOrder);
    return manager;
}

void UIManager::AddScreen(std::string_view layout)
{
    Object& screen = Layout::Build(layout, &_mainCanvas->Self());
    // Which canvas is right shows only once the layout is built, so each screen starts in the main
    // one and an overlay moves over.
    if (screen.Get<OverlayScreen>()) screen.SetParent(&_overlayCanvas->Self());
}

void UIManager::AddDialog(std::string_view layout)
{
    // Each dialog takes the tooltip's index and pushes it on by one: with the tooltip at 4, the
    // first dialog gets 4 and the next 5, so they keep their order and the tooltip stays after
    // them. An overlay's layout needs a child of that name.
    for (OverlayScreen* overlay : _overlayCanvas->Self().GetBelow<OverlayScreen>(Inactive::Include))
        Layout::Build(layout, &overlay->Self()).SetIndex(overlay->Self().Find("tooltip")->Index());
}

void UIManager::Created()
{
    instance = this;
    // The size at the start, so that UpdateScreen reports only later changes.
    _screenSize = Window::Size();
    _screenRatio = float(_screenSize.x) / float(_screenSize.y);
}

void UIManager::Init()
{
    // These values are static and outlive a manager; a new one must not start with the screens or
    // the history of the last.
    states.clear();
    listPrevious.clear();
    current = nullptr;
    last = eState::loading;
    lastTargetCall = eState::unkown;
    backButtonEnabled = _tvOSInput = true;
    _isTransitioning = false;
    _timeLastGoto = 0;
    lastGoto.Stop();

    Object& root = instance->Self();
    std::vector<BaseScreen*> screens = root.GetBelow<BaseScreen>(Inactive::Include);
    if (screens.empty()) return ReportNoScreens(root);
    for (BaseScreen* screen : screens) {
        screen->Self().SetActive(true);
        screen->Init();
        eState state = screen->State();
        // The first screen of a state keeps it. A second one is reported and can't be reached
        // through Get. The debug screen is filed only in development and switched off elsewhere.
        if (states.contains(state))
            Log::Error(fmt::format("UiManager: We are trying to add '{}' twice", NameOf(screen)), &screen->Self());
        else if (state != eState::debug || Platform::isDevelopment())
            states[state] = *screen;
        else
            screen->Self().SetActive(false);
    }
    // A second pass, so that every screen has had its Init before the first one exits. Background,
    // debug and overlay stay as they are.
    for (BaseScreen* screen : screens)
        if (screen->State() != eState::background && screen->State() != eState::debug &&
            screen->State() != eState::overlay)
            screen->Exit(eState::debug, true);
    BuildFade();
    if (BaseScreen* overlay = Get(eState::overlay)) overlay->Self().SetIndex(-1);
    if (BaseScreen* debug = Get(eState::debug)) debug->Self().SetIndex(-1);
    SetScreenInset(::Settings::CCInsetAmount());
    // A control can take the focus only if the overlay doesn't cover it and the current screen
    // lets it be reached. Until both screens exist there is no limit.
    Selectable::SetReach([](const Selectable& control) {
        if (!current || !overlay()) return true;
        return !overlay()->IsCovered(control.Self()) && current->IsReachable(control.Self());
    });
}

// The black of the cuts lies above everything, in a canvas of its own.
void UIManager::BuildFade()
{
    Object& canvas = Object::New("fade canvas", &instance->_overlayCanvas->Self());
    canvas.Add<Canvas>().SetOrder(fadeOrder);
    canvas.OwnRectangle()->Fill();
    imgFade = Backdrop::Add(canvas);
    imgFade->SetEnabled(true);
    // The image stays enabled, and only its object is switched; Change turns it on for each cut.
    SetUIObjectActive(imgFade.Get(), false);
}

void UIManager::Goto(eState target, bool isHistory, bool doFade)
{
    // On these platforms nobody is asked for an age: a fixed one is stored and login takes the
    // place of the age screen. This comes before the checks below, so that they judge the real
    // target.
    if (target == eState::age && (Platform::isSteam() || Platform::isFacebookCloud())) {
        ::Settings::SetAge(16);
        target = eState::login;
    }
    // Asking again for the same target while its change is running must not start the fade anew.
    if (target == lastTargetCall) return;
    lastTargetCall = target;
    // Outside the editor there is no way out of the screen that demands an update.
    if (current && current->State() == eState::updateRequired && !Platform::isEditor()) return;
    // Change uses the overlay without a check, and ClassOf needs the target's screen.
    if (!Get(eState::background) || !Get(eState::overlay) || !Get(target)) return;
    if (current && current->State() == target) return;

    // Cuts off a change that is still on its way; the next one takes over its fade.
    lastGoto.Stop();
    // Set before the change begins, so that a crash during it is reported with both screens.
    if (Platform::SupportsFirebase()) {
        Telemetry::Get().SetCrashKey("lastScreen", NameOf(current.Get()));
        Telemetry::Get().SetCrashKey("currentScreen", EnumUtil::ToString(target));
        Telemetry::Get().SetCurrentScreen(EnumUtil::ToString(target), ClassOf(Get(target)));
    }
    // Started on the loop's host and not on a screen, since Change itself makes the screen exit.
    lastGoto.Start(Loop::Host(), Change(target, isHistory, doFade));
}

Routine UIManager::Change(eState target, bool isHistory, bool doFade)
{
    // Entering a screen may call Goto again. The counter is then ahead of this number, and this
    // change must leave the fade to the newer one.
    const int number = ++changes;
    const double fadeTime = doFade ? Config::uiManagerFadeDuration : 0;
    // A change that was cut off may have left this set, and one without a fade wouldn't clear it.
    _isTransitioning = false;
    _timeLastGoto = Clock::Real();
    fading.Kill();
    if (!imgFade->Self().IsActive() || !doFade) imgFade->SetColor({0, 0, 0, 0}); // else from where it is
    SetUIObjectActive(imgFade.Get(), true);
    if (doFade) {
        _isTransitioning = true;
        fading = Tween::Alpha(*imgFade, 1, fadeTime);
        co_await Wait::RealSeconds(fadeTime);
    }
    // Looked up after the wait, not before it.
    BaseScreen* next = Get(target);
    if (target == eState::age) overlay()->CloseDialogs(); // whoever plays next has nothing to do with them
    if (current) {
        // A reference of its own, because the exit may change current or remove the screen; hence
        // the test of left below.
        Ref<BaseScreen> left = current;
        Contain("Leaving a screen", &left->Self(), [&] { left->Exit(target, true); });
        if (left && left != next) {
            last = left->State();
            // Newest first, so the cut below drops the oldest. From home over settings to
            // customization the list reads settings, home.
            if (isHistory) listPrevious.insert(listPrevious.begin(), left);
            if (listPrevious.size() > mostPrevious) listPrevious.resize(mostPrevious);
        }
    }
    if (BaseScreen* background = Get(eState::background))
        Contain("Background", &background->Self(),
                [&] { IsWithoutBackground(target) ? background->Exit(eState::debug, false) : background->Enter(); });
    if (BaseScreen* overlay = Get(eState::overlay)) Contain("Overlay", &overlay->Self(), [&] { overlay->Enter(); });
    // Set before Enter, so that code running there already sees the new screen as the current one.
    current = next;
    lastTargetCall = target; // it arrived: from here on every other way is open again
    Contain("Entering a screen", next ? &next->Self() : nullptr, [&] { current->Enter(); });
    if (number != changes) co_return; // the new screen went on by itself
    if (doFade) {
        // The new screen has been entered under the black, which stays for another 0.05 seconds
        // before it fades.
        co_await Wait::RealSeconds(timeOnBlack);
        fading = Tween::Alpha(*imgFade, 0, fadeTime).OnDone([] {
            // Only now does the back key work again; Update_BackButton refuses it during a
            // transition.
            _isTransitioning = false;
            SetUIObjectActive(imgFade.Get(), false);
        });
    } else {
        SetUIObjectActive(imgFade.Get(), false);
    }
    // Screens that moved on by themselves while entering returned above and aren't counted as
    // views.
    if (current) Telemetry::Get().SendEvent("ScreenView", "Name", current->Self().Name());
}

// Null also when the newest entry's screen no longer exists.
BaseScreen* UIManager::previous()
{
    return listPrevious.empty() ? nullptr : listPrevious.front().Get();
}

// Goes to the newest entry that isn't the current screen, or home if there is none. A match can't
// be entered again this way: if game or gameEnd comes next, the whole history is dropped and home
// is the target. The change isn't recorded as history, or Back would lead to and fro between two
// screens.
void UIManager::Back()
{
    eState target = eState::home;
    while (!listPrevious.empty() && previous() == current) listPrevious.erase(listPrevious.begin()); // leads nowhere
    if (!listPrevious.empty()) {
        if (BaseScreen* screen = previous()) target = screen->State();
        listPrevious.erase(listPrevious.begin());
        if (target == eState::game || target == eState::gameEnd) {
            listPrevious.clear();
            target = eState::home;
        }
    }
    Goto(target, false, true);
}

void UIManager::BackTo(eState state)
{
    auto found = std::ranges::find_if(
        listPrevious, [state](const Ref<BaseScreen>& screen) { return screen && screen->State() == state; });
    if (found == listPrevious.end()) return Back();
    // Drops the entry found and everything newer. With customization, settings, home in the list,
    // going back to settings leaves home. A state that isn't in the list means an ordinary Back.
    listPrevious.erase(listPrevious.begin(), found + 1);
    Goto(state, false, true);
}

BaseScreen* UIManager::Get(eState state)
{
    auto found = states.find(state);
    return found == states.end() ? nullptr : found->second.Get();
}

bool UIManager::InGameScreen()
{
    return current && (current->State() == eState::game || current->State() == eState::gameEnd);
}

bool UIManager::IsWriting()
{
    Object* selected = EventSystem::Selected();
    auto* field = selected ? selected->Get<TextField>() : nullptr;
    return field && field->HasFocus();
}

void UIManager::Step()
{
    Update_BackButton();
    UpdateScreen();
}

void UIManager::LateStep()
{
    if (Platform::isTvOS()) _tvOSInput = !Input::IsHeld("Submit");
}

void UIManager::Update_BackButton()
{
    // Runs before any return, so that it's up to date in every frame. The state of the step before
    // counts, because the field may already have lost its focus to this very key press.
    bool wasWriting = std::exchange(_wasWriting, IsWriting()); // then Escape only ended that
    if (!Platform::isTvOS() && !Platform::isAndroid() && !Platform::isEditor() && !Platform::isStandalone()) return;
    if (!Input::IsPressed(KeyCode::Escape) && !Input::IsPressed("Menu")) return;
    OverlayScreen* over = overlay();
    if (!backButtonEnabled || wasWriting || !current || !over) return;
    // Keeps a quick second press from skipping a screen that has barely appeared.
    if (Clock::Real() - _timeLastGoto <= backKeyPause || _isTransitioning) return;
    // From here on the first thing that is open takes the key: popup, tooltip, the screen's tray,
    // a dialog, the overlay's tray, and at last the screen. An open spinner blocks them all,
    // except during multiplayerAutomatch.
    if (over->Spinner()->IsOpen() && current->State() != eState::multiplayerAutomatch) return;
    if (over->Popup()->isOpen()) return over->Popup()->OnClickSkip();
    if (over->Tooltip()->isOpen()) {
        // A tooltip that has only just opened stays, but still uses up the key press.
        if (over->Tooltip()->timeOpen() > tooltipPause) over->Tooltip()->Close(true);
        return;
    }
    // Placed after popup and tooltip, so these close even over a screen that ignores the key.
    if (current->IgnoresBackKey()) return;
    if (!StaysOnBackKey(current->CurrentTray())) return current->CloseTray(current->CurrentTray());
    if (CloseOverlayModules()) return;
    if (over->CurrentTray() != eTray::none)
        over->CloseTray(over->CurrentTray());
    else
        current->OnBackKeyPressed();
}

bool UIManager::CloseOverlayModules()
{
    OverlayScreen* over = overlay();
    OverlayModule* first = nullptr;
    for (const Ref<BaseModule>& module : over ? over->Modules() : std::vector<Ref<BaseModule>>()) {
        auto* dialog = dynamic_cast<OverlayModule*>(module.Get());
        // An order of 0 keeps a dialog out of this. Among the open ones the lowest order closes:
        // of 20, 10 and 0 it is the one with 10. Equal orders go to the one listed first.
        if (!dialog || dialog->BackKeyOrder() == 0 || !dialog->IsModuleOpen()) continue;
        if (!first || dialog->BackKeyOrder() < first->BackKeyOrder()) first = dialog;
    }
    if (first) first->Close();
    return first;
}

void UIManager::UpdateScreen()
{
    glm::ivec2 size = Window::Size();
    float ratio = float(size.x) / float(size.y);
    if (size == _screenSize && ratio == _screenRatio) return;
    _screenSize = size;
    _screenRatio = ratio;
    // Raised after the new values are stored, so that listeners who ask get the new size.
    OnScreenChanged.Raise();
}

Camera* UIManager::MainCamera()
{
    return instance ? instance->_mainCamera.Get() : nullptr;
}

void UIManager::SetMainCamera(Camera* camera)
{
    if (instance) instance->_mainCamera = camera;
}

Canvas* UIManager::MainCanvas()
{
    return instance ? instance->_mainCanvas.Get() : nullptr;
}

Canvas* UIManager::OverlayCanvas()
{
    return instance ? instance->_overlayCanvas.Get() : nullptr;
}

// Made at the first call and never freed, so the reference stays valid until the program ends.
Material& UIManager::TintMaterial()
{
    static auto& material = *new Material("tint");
    return material;
}

float UIManager::Width()
{
    return MainCanvas() ? MainCanvas()->Size().x : 0;
}

float UIManager::Height()
{
    return MainCanvas() ? MainCanvas()->Size().y : 0;
}

float UIManager::Dpi()
{
    if (Platform::isTvOS()) return 45.72396f;
    // A density of 0 means that none is known. The editor doesn't use the window's density either;
    // both cases get a fixed value.
    float density = Window::Density();
    if (density != 0 && !Platform::isEditor()) return density;
    return Platform::isDevelopment() ? 577 : 108.679245f;
}

void UIManager::SetScreenInset(float inset)
{
    // Elsewhere the inset is neither stored nor applied.
    if (!Platform::isTvOS()) return;
    ::Settings::SetCCInsetAmount(inset);
    if (current) current->SetScreenInset(inset);
    if (BaseScreen* over = Get(eState::overlay)) over->SetScreenInset(inset);
}

namespace {
bool IsOn(const Component& component, glm::vec2 pixel)
{
    Rectangle* place = component.Self().OwnRectangle();
    return place && place->IsPixelInside(pixel);
}

bool IsButtonHit(const Button& button, glm::vec2 pixel)
{
    if (IsOn(button, pixel)) return true;
    // An icon or a label may stick out of its button and still belongs to it. Only direct children
    // that are active count.
    for (int i = 0; i < button.Self().ChildCount(); ++i) {
        Object& child = button.Self().Child(i);
        if (child.IsActive() && child.OwnRectangle() && child.OwnRectangle()->IsPixelInside(pixel)) return true;
    }
    return false;
}

bool IsGroupHit(const Group& group, glm::vec2 pixel)
{
    if (!group.BlocksInput() || !IsOn(group, pixel)) return false;
    // A group with a graphic blocks only while that graphic is enabled and takes the pointer; one
    // without a graphic blocks with its whole rectangle.
    Graphic* graphic = group.Self().Get<Graphic>();
    return !graphic || (graphic->IsEnabled() && graphic->TakesPointer());
}

template <class T, class Test> bool Exists(const BaseScreen& screen, Test test)
{
    // The list is borrowed from a cache and has to be given back on the way out, so the result is
    // kept until after the release.
    auto parts = ListCache<T*>::Get(64);
    screen.Self().GetBelow<T>(parts);
    bool found = std::ranges::any_of(parts, [&](const T* part) { return test(*part); });
    ListCache<T*>::Release(parts);
    return found;
}
} // namespace

// Tells whether the interface has something at this pixel, in the current screen or in the
// overlay. A number wheel that is being dragged counts wherever the pointer is.
bool UIManager::GetHit(glm::vec2 pixel)
{
    for (BaseScreen* screen : {current.Get(), Get(eState::overlay)}) {
        if (!screen) continue;
        if (Exists<Button>(*screen, [&](const Button& button) { return IsButtonHit(button, pixel); }) ||
            Exists<Slider>(*screen, [&](const Slider& slider) { return IsOn(slider, pixel); }) ||
            Exists<NumberScroller>(
                *screen, [&](const NumberScroller& wheel) { return wheel.IsDragging() || IsOn(wheel, pixel); }) ||
            Exists<Group>(*screen, [&](const Group& group) {
                // The screen's own group is left out: it could count as a hit wherever the screen
                // reaches.
                return &group.Self() != &screen->Self() && IsGroupHit(group, pixel);
            }))
            return true;
    }
    return false;
}

glm::vec2 UIManager::WorldToViewportPosition(const glm::vec3& position)
{
    // Pixels become fractions of the window, and the depth is dropped: (960, 540) in a window of
    // 1920 by 1080 gives (0.5, 0.5).
    return glm::vec2(position) / glm::vec2(instance ? instance->_screenSize : Window::Size());
}

void UIManager::SetUIObjectActive(Object* object, bool isActive)
{
    if (!object) return;
    // Plain switching, except in a development build in the editor. There a UIElementMatrix does
    // it, made at an object's first call and kept for the later ones.
    if (!Platform::isDevelopment() || !Platform::isEditor()) return object->SetActive(isActive);
    static std::map<Ref<Object>, UIElementMatrix> parked;
    parked.try_emplace(*object, *object).first->second.SetActive(isActive);
}

void UIManager::SetUIObjectActive(Component* component, bool isActive)
{
    if (component) SetUIObjectActive(&component->Self(), isActive);
}
