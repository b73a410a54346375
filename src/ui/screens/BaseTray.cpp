/*
 * Keeps the trays of a screen, of which one at most is the current one. AddTray places a tray out
 * of sight and links its module to the screen; OpenTray and CloseTray then stop the running
 * tweens, tell the module, start new tweens through Move and fade the shared backdrop.
 * _currentTray decides which tray is open, and listeners may change it in the middle of OpenTray.
 * The class casts itself to BaseScreen, so it must only be used as the base of one.
 */
#include "ui/screens/BaseTray.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/objects/GameObjectUtil.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Log.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/controls/EventSystem.h"
#include "ui/elements/Backdrop.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/BaseModule.h"
#include "ui/screens/UIManager.h"
#include <fmt/format.h>

namespace {
void ShowCloseButton(const Object& tray, bool visible)
{
    if (Object* button = tray.Find("btnClose")) button->SetActive(visible);
}

// The module may choose what gets the focus, or will get it once a dialog above has gone. Else its first control does.
void Open(Ref<BaseModule> module, bool takesFocus)
{
    const auto focus = [] {
        const BaseScreen* screen = UIManager::current.Get();
        return std::pair(EventSystem::Selected(), screen ? screen->hoverManager->selectableLastActive() : nullptr);
    };
    const auto before = focus();
    module->OnOpenTray();
    const auto now = focus();
    // The focus from before the call is compared with the one after it. A new selection counts as
    // a choice, a selection that was merely cleared does not, and any change of the control
    // remembered by the hover manager does.
    const bool hasChosen = (now.first && now.first != before.first) || now.second != before.second;
    if (!takesFocus || hasChosen || !module || !UIManager::current) return;
    const std::vector<Selectable*> controls = module->Self().GetBelow<Selectable>();
    if (!controls.empty()) UIManager::current->hoverManager->SetFocus(controls.front(), HoverManager::ScrollFocus::No);
}
} // namespace

std::string BaseTray::FreezeKey(eTray tray)
{
    return "tray_" + EnumUtil::ToString(tray);
}

// Returns the entry itself, not a copy, or null for a type that was not added. OpenTray relies on
// this when it compares addresses to tell the opened tray from the others.
const BaseTray::Tray* BaseTray::Find(eTray type) const
{
    for (const Tray& tray : _trays)
        if (tray.type == type) return &tray;
    return nullptr;
}

void BaseTray::AddTray(eTray type, BaseModule& module, bool doFadeBkg, Object& tray)
{
    AddTray(type, module, tray, {.doFadeBkg = doFadeBkg});
}

void BaseTray::AddTray(eTray type, BaseModule& module, bool doFadeBkg, eTray onCloseGoto, Object& tray)
{
    AddTray(type, module, tray, {.doFadeBkg = doFadeBkg, .onCloseGoto = onCloseGoto});
}

void BaseTray::AddTray(eTray type, BaseModule& module, Object& tray, const TrayOptions& options)
{
    // Types are the keys of the trays, so a second one of the same type could never be found.
    if (Find(type)) throw std::logic_error("The tray " + EnumUtil::ToString(type) + " is there already");
    Rectangle& place = *tray.OwnRectangle();
    if (options.isMoveVertical) {
        // A sliding tray waits one height of its own below its open position; a fading one is
        // already in position but fully transparent.
        place.SetAnchoredPosition({0, -place.Height()});
    } else {
        place.SetAnchoredPosition({0, 0});
        GameObjectUtil::GetOrAdd<Group>(tray).SetAlpha(0);
    }
    module._UIState = static_cast<BaseScreen*>(this);
    module._trayType = type;
    module._isMoveVertical = options.isMoveVertical;
    // Sliding excludes fading, whatever the options say.
    module._isFade = options.isFade && !options.isMoveVertical;
    // Keeps the lowest index of the trays, with 0 meaning that none is known yet. The backdrop
    // goes one before it: trays added at 5 and then at 3 put it at 4 and then at 2.
    _depthFade = _depthFade == 0 ? tray.Index() : std::min(_depthFade, tray.Index());
    if (_trayBkg) _trayBkg->Self().SetIndex(std::max(0, _depthFade - 1));
    _trays.push_back({type, module, tray, options});
    tray.SetActive(false); // until it opens: its shadow would reach over the edge
}

// Starts what brings one tray in or out.
void BaseTray::Move(const Tray& tray, bool isOpen, bool isClosing, std::vector<Tween>& tweens)
{
    // A tray that is closed and inactive already has nothing to move; an opening one was activated
    // by OpenTray just before.
    if (!tray.object || (!isOpen && !tray.object->IsActive())) return;
    const DAnimationCurve& curve = *(isOpen ? GameData::ani().trayOpen() : GameData::ani().trayClose());
    Object& object = *tray.object;
    Tween tween;
    if (tray.options.isMoveVertical) {
        // Closing goes down by the height of the whole interface, so even a tall tray leaves the
        // view.
        glm::vec2 to(0, isOpen ? 0 : -UIManager::Height());
        tween = Tween::AnchoredPosition(*object.OwnRectangle(), to, curve.duration);
    } else {
        // Only while another tray opens, or none is asked for through OpenTray, does a module
        // without a fade change at once. CloseTray fades it over the curve's duration.
        bool isAtOnce = !isClosing && tray.module && !tray.module->IsFade();
        tween = Tween::Alpha(GameObjectUtil::GetOrAdd<Group>(object), isOpen, isAtOnce ? 0 : curve.duration);
    }
    bool isSlide = tray.options.isMoveVertical || isClosing;
    TweenerExtentions::SetCurve(tween, curve, isSlide ? "y" : "noVerticalFade");
    // The object stays active until the movement has ended, or the tray would vanish at its start.
    if (!isOpen)
        tween.OnDone([closed = tray.object] {
            if (closed) closed->SetActive(false);
        });
    tweens.push_back(tween);
}

void BaseTray::OpenTray(eTray type)
{
    const Tray* opened = Find(type);
    // The type none passes: nothing is opened then and every tray moves out. An unknown type
    // returns before anything has changed.
    if (type != eTray::none && (!opened || !opened->module || !opened->object)) {
        Log::Warning(fmt::format("There is no tray of '{}' in the UI state '{}'", EnumUtil::ToString(type),
                                 EnumUtil::ToString(static_cast<BaseScreen*>(this)->State())));
        return;
    }
    TweenerExtentions::KillAll(_tweenTraysClose);
    TweenerExtentions::KillAll(_tweenTraysOpen);
    HoverManager::SetAutoScrollPaused(false);
    // Remembered here because OnCloseTray sets the current tray to none, and FreezeBehind still
    // needs to know which one it was.
    eTray before = _currentTray;
    if (before != eTray::none && before != type)
        if (const Tray* open = Find(before); open && open->module) open->module->OnCloseTray();

    if (Platform::isTvOS()) FreezeBehind(type, before);
    for (const Tray& tray : _trays) {
        if (!tray.object) continue;
        bool isOpen = &tray == opened;
        if (isOpen) UIManager::SetUIObjectActive(tray.object.Get(), true);
        Move(tray, isOpen, false, _tweenTraysOpen);
        ShowCloseButton(*tray.object, isOpen);
    }
    // Set before the screen and the module are told, so that they see the new tray as current and
    // may open another from there.
    _currentTray = type;
    if (opened) {
        if (UIManager::current) UIManager::current->OnScreenTrayOpen(type);
        // These two open during the match without taking the focus to themselves.
        const bool takesFocus = type != eTray::gameStatus && type != eTray::gameAttackTray;
        if (opened->module) Open(opened->module, takesFocus);
    }
    if (_currentTray != type || !_trayBkg) return; // a listener went on
    DarkenBehind(opened);
    if (type != eTray::none && Platform::SupportsFirebase())
        Telemetry::Get().SendEvent("ModuleView", "Name", EnumUtil::ToString(type));
}

void BaseTray::FreezeBehind(eTray opened, eTray before)
{
    HoverManager::ResetForObject(Self());
    // Opening the same tray again keeps its freeze, and gameStatus leaves the rest of the screen
    // reachable.
    if (opened == eTray::gameStatus || opened == before || !UIManager::current) return;
    HoverManager& hover = *UIManager::current->hoverManager;
    // Going to none lifts the freeze of the tray before. Otherwise the opened tray becomes the
    // part that stays reachable; OpenTray has already checked that it and its object exist.
    if (opened == eTray::none)
        hover.DisableFreeze(FreezeKey(before));
    else
        hover.EnableFreeze(FreezeKey(opened), Find(opened)->object.Get());
}

void BaseTray::DarkenBehind(const Tray* opened)
{
    if (opened && opened->options.doFadeBkg) {
        // A sliding tray gets an even backdrop, a fading one a vignette, and the curve is chosen
        // to match.
        _trayBkg->SetTexture(&(opened->options.isMoveVertical ? Backdrop::White() : Backdrop::Vignette()));
        DoFade(*_trayBkg, true, *GameData::ani().trayOpen(),
               opened->options.isMoveVertical ? "fade" : "noVerticalFade");
    } else {
        DoFade(*_trayBkg, false, *GameData::ani().trayClose(), "fade");
    }
}

// What closes is the current tray; the type only chooses the backdrop's curve and what
// OnScreenTrayClosed is told.
void BaseTray::CloseTray(eTray type)
{
    if (Platform::isTvOS()) HoverManager::ResetForObject(Self());
    TweenerExtentions::KillAll(_tweenTraysClose);
    HoverManager::SetAutoScrollPaused(true);
    if (const Tray* open = _currentTray == eTray::none ? nullptr : Find(_currentTray)) {
        // A tray may lead back to another instead of closing. OpenTray tells the old module
        // itself, so doing it here as well would close it twice.
        if (open->options.onCloseGoto != eTray::none) return OpenTray(open->options.onCloseGoto);
        if (open->module) open->module->OnCloseTray();
    }
    TweenerExtentions::KillAll(_tweenTraysOpen); // two slides of one tray would pull at it
    for (const Tray& tray : _trays) {
        if (!tray.object) continue;
        Move(tray, false, true, _tweenTraysClose);
        ShowCloseButton(*tray.object, false);
    }
    if (UIManager::current) _currentTray = eTray::none;
    if (!_trayBkg) return;
    const Tray* closed = Find(type);
    bool isFade = type == eTray::none || (closed && closed->options.doFadeBkg);
    // The screen hears of the closing when the backdrop has faded, not when the call returns. The
    // callback keeps only the type and a flag, as the entry may no longer be there by then.
    DoFade(*_trayBkg, false, *GameData::ani().trayClose(), isFade ? "fade" : "noVerticalFade", 0,
           [type, isKnown = closed != nullptr] {
               if (isKnown && UIManager::current) UIManager::current->OnScreenTrayClosed(type);
           });
}

// Climbs from the element to the first tray or the screen. Inside a tray, only the open one is
// reachable. Beside the trays, an element is reachable unless the open tray darkens what is behind
// it: with such a tray open, its own buttons pass and the screen's do not. An element outside this
// screen always passes.
bool BaseTray::IsReachable(const Object& element) const
{
    const Tray* open = _currentTray == eTray::none ? nullptr : Find(_currentTray);
    for (const Object* object = &element; object; object = object->Parent()) {
        for (const Tray& tray : _trays)
            if (object == tray.object) return &tray == open;
        if (object == &Self()) return !open || !open->options.doFadeBkg;
    }
    return true;
}

float BaseTray::FadedAlpha() const
{
    return static_cast<const BaseScreen*>(this)->State() == BaseScreen::eState::game ? Config::blackTintAlphaGame
                                                                                     : Config::blackTintAlpha;
}

void BaseTray::DoFade(Image& fadeBkg, bool isVisible, const DAnimationCurve& curve, std::string_view curveID,
                      double additionalDelay, std::function<void()> whenDone, Group* canvasGroup)
{
    // A fade that still runs on the same image would pull against the new one. A fade on another
    // image is left to finish.
    if (_lastTweenDoFade.IsActive() && _lastTweenImage == &fadeBkg) _lastTweenDoFade.Kill();
    Group& group = canvasGroup ? *canvasGroup : GameObjectUtil::GetOrAdd<Group>(fadeBkg.Self());
    _lastTweenImage = fadeBkg;
    // Input is blocked from the start of fading in, but released only at the end of fading out, so
    // a tap during the fade does not reach what lies behind.
    if (isVisible) {
        fadeBkg.SetEnabled(true);
        group.SetInteractable(true);
        group.SetBlocksInput(true);
    }
    Tween tween = Tween::Alpha(fadeBkg, isVisible ? FadedAlpha() : 0, curve.duration);
    // The image and the group may go while the fade runs, so they are held as references and
    // checked. whenDone comes last, when the backdrop has already been switched off.
    tween.OnDone([image = Ref<Image>(fadeBkg), group = Ref<Group>(group), isVisible, whenDone = std::move(whenDone)] {
        if (!isVisible && image) image->SetEnabled(false);
        if (!isVisible && group) {
            group->SetInteractable(false);
            group->SetBlocksInput(false);
        }
        if (whenDone) whenDone();
    });
    _lastTweenDoFade = TweenerExtentions::SetCurve(tween, curve, curveID, additionalDelay);
}
