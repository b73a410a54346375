/*
 * Puts a bubble with a title and a body beside a target, points an arrow at it and draws the
 * target above the darkness. Open sets the text and blocks input at once; after the delay ShowAt
 * lays everything out through SetLayout and PlacePanel, slides the bubble in and lifts the target.
 * A press goes through OnTipPressed to Close, and when its fade is over Closed hides the bubble
 * and runs the callback. The tweens and the two start times are the shared state that tells
 * whether it is open, closing or ready for the next.
 */
#include "ui/screens/OverlayTooltip.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "ui/elements/OnPaper.h"
#include "ui/elements/TitledText.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/Tooltip.h"

namespace {
constexpr double pauseBetween = 0.5, fadeTime = 0.25; // seconds
constexpr float gapToTarget = 75, margin = 24, panelWidth = 560;
constexpr int liftedOrder = 4; // above the overlay's darkness, below the bubble
} // namespace

void OverlayTooltip::Lifted::Lift(Rectangle& rectangle)
{
    // An element with a Canvas of its own is left alone and not remembered, so Return can't remove
    // a Canvas that wasn't added here.
    if (rectangle.Self().Get<Canvas>()) return;
    element = rectangle;
    rectangle.Self().Add<Canvas>().SetOrder(liftedOrder);
}

void OverlayTooltip::Lifted::Return()
{
    if (element)
        if (Canvas* canvas = element->Self().Get<Canvas>()) element->Self().Remove(*canvas);
    element = nullptr;
}

void OverlayTooltip::Init()
{
    BaseModule::Init();
    _group = Self().Get<Group>();
    _group->SetAlpha(0);
    _tip = Get<HoverButton>("tip");
    _area = Get<Rectangle>("tip/bkg");
    _arrow = Get<Rectangle>("tip/bkg/safeArea/arrow");
    _panel = Get<Rectangle>("tip/bkg/safeArea/panel");
    _txtTitle = Get<Label>("tip/bkg/safeArea/panel/txtTitle");
    _txtBody = Get<Label>("tip/bkg/safeArea/panel/txtBody");
    HoverSelectable& hover = _tip->hover();
    hover.canTriggerAutoscroll = hover.isGlowEffect = hover.isRotateEffect = false;
    hover.scaleHover = 1;
    hover.scalePulse = 0;
    _pressed = _tip->Clicked.Add([this] { OnTipPressed(); });
    Hide();
}

bool OverlayTooltip::isOpen() const
{
    // The tweens count as well, so it remains open until it has faded out.
    return _slide.IsActive() || _fade.IsActive() || Self().IsActive();
}

double OverlayTooltip::timeOpen() const
{
    return isOpen() ? Clock::Unscaled() - _timeOpenStart : 0;
}

void OverlayTooltip::Open(Tooltip& tooltip, const Arguments& arguments)
{
    const DTranslation* copy = TranslationData::tooltip().Item(tooltip.id);
    if (!copy || !tooltip.target) return Log::Warning("There is no tooltip " + tooltip.id, &tooltip.Self());
    double before = _timeOpenStart;
    Open(copy, *tooltip.target, 0, tooltip.eEdge, arguments);
    // The other Open returns nothing, but sets _timeOpenStart only when it goes ahead. Past this
    // line the bubble is surely for this icon.
    if (before == _timeOpenStart) return; // refused
    _activeTooltip = tooltip;
    GameData::achievements().a_clickHelpTooltips()->AddUniqueItem(
        tooltip.id, DAchievements::UniqueItemAchievementCondition::UseCountOfItems);
}

void OverlayTooltip::Open(const DTranslation* copy, Rectangle& target, double delay, eEdge edge,
                          const Arguments& arguments)
{
    // The pause is counted from the last opening, not from its close. After one opened at 10.0 and
    // already gone, a call at 10.4 is refused and one at 10.6 goes through.
    if (Clock::Unscaled() - _timeOpenStart <= pauseBetween || isOpen()) return;
    _timeOpenStart = Clock::Unscaled();
    const TitledText text(copy->Vars(arguments));
    _txtTitle->SetText(text.title);
    _txtBody->SetText(OnPaper(text.body));
    _txtBody->Self().SetActive(!text.body.empty());
    UIManager::overlay()->FadeScreen(true, 0.5, delay);
    _tip->Place().SetAnchoredPosition({0, 5 * _area->Height()}); // out of sight until it has its place
    BaseModule::Show();
    _group->SetInteractable(true);
    _group->SetBlocksInput(true);
    _group->SetAlpha(1);
    // The target may be gone when the delay ends. Then nothing is placed, _explained stays null,
    // and Close leaves out its slide.
    _waiting = Delay(*this, delay, [this, rectangle = Ref<Rectangle>(target), edge] {
        if (rectangle) ShowAt(*rectangle, edge);
    });
    if (UIManager::current) {
        HoverManager& hover = *UIManager::current->hoverManager;
        // Closed lifts this freeze under the same name; the two have to match.
        hover.EnableFreeze("tooltip");
        hover.ClearFocus();
        hover.SetFocus(_tip.Get(), HoverManager::ScrollFocus::No);
    }
    GameData::audio().sfx_UiTooltipAppear()->Play();
    Telemetry::Get().SendEvent("TooltipOpened", "ID", copy->id);
}

void OverlayTooltip::ShowAt(Rectangle& target, eEdge edge)
{
    _explained = target;
    _edge = edge;
    Side side = SetLayout(target, edge);
    const DAnimationCurve& curve = *GameData::ani().tooltipOpen();
    // Needs the sizes that SetLayout has just set. Above its target, a panel of 560 by 120 with an
    // arrow of 40 by 40 starts 160 higher and slides down to zero.
    _tip->Place().SetAnchoredPosition(side.direction * (_panel->Size() + _arrow->Size()));
    _slide = TweenerExtentions::SetCurve(Tween::AnchoredPosition(_tip->Place(), {0, 0}, curve.duration), curve, "move");
    _group->SetAlpha(0);
    Tween::Alpha(*_group, 1, curve.duration * 0.4);
    _target.Lift(target);
    if (_activeTooltip) _icon.Lift(_activeTooltip->rectTransform());
}

// All places are canvas units around the middle of the screen. The bubble's room is the screen up to a gap before the
// element; the arrow stands on its edge and points at the element's middle.
OverlayTooltip::Side OverlayTooltip::SetLayout(const Rectangle& target, eEdge edge)
{
    const glm::vec2 screen(UIManager::Width(), UIManager::Height()), half = screen * 0.5f;
    const Rect pixels = target.Pixels();
    _explainedAt = pixels.Center();
    const glm::vec2 low = Canvas::UnitsAt(pixels.low), high = Canvas::UnitsAt(pixels.high), size = high - low;
    // The free room on each side. On a screen of 1280 by 720, an element from (-100, 0) to (100,
    // 50) has 540 left and right, 310 above and 360 below. Its middle is then 640 from the left
    // edge and 335 below the top, hence arrowX 640 and arrowY -335.
    const float left = std::abs(-half.x - low.x), top = std::abs(half.y - high.y);
    const float right = std::abs(half.x - high.x), bottom = std::abs(-half.y - low.y);
    const float arrowX = size.x / 2 + left, arrowY = -(size.y / 2 + top);

    if (edge == eEdge::automatic) {
        // Left wins a tie, since another side needs strictly more room: with 540 on both sides and
        // less above and below, the bubble goes left.
        edge = eEdge::left;
        float most = left;
        for (auto [side, room] : {std::pair(eEdge::top, top), {eEdge::right, right}, {eEdge::bottom, bottom}})
            if (room > most) edge = side, most = room;
    }
    if (edge == eEdge::topOrBottom) edge = bottom > top ? eEdge::bottom : eEdge::top;
    if (edge == eEdge::leftOrRight) edge = right > left ? eEdge::right : eEdge::left;

    glm::vec2 lower(0), upper(0); // how far the room's corners move in
    auto put = [&](float degrees, glm::vec2 anchor, glm::vec2 arrow, glm::vec2 direction) {
        _area->SetOffsets(lower, -upper);
        _arrow->Self().SetLocalEuler({0, 0, degrees});
        _arrow->SetAnchors(anchor);
        _arrow->SetAnchoredPosition(arrow);
        Side side{edge, direction};
        // Comes after the offsets and the arrow are set, because it reads the room's size and may
        // shift the arrow. The sign turns arrowY into a distance down from the top.
        PlacePanel(side, {arrowX, -arrowY});
        return side;
    };
    switch (edge) {
    case eEdge::top:
    case eEdge::centerFromTop:
        // With 310 free above on a screen 720 high, the room begins at 75 + 410 = 485 from the
        // bottom, 75 above the element. Seen from the center it begins at 435, whatever the
        // element's size.
        lower.y = gapToTarget + (edge == eEdge::top ? screen.y - top : half.y);
        return put(90, {0, 0}, {arrowX, 1}, {0, 1});
    case eEdge::bottom:
    case eEdge::centerFromBottom:
        upper.y = gapToTarget + (edge == eEdge::bottom ? screen.y - bottom : half.y);
        return put(270, {0, 1}, {arrowX, -1}, {0, -1});
    case eEdge::left:
        upper.x = gapToTarget + screen.x - left;
        return put(180, {1, 1}, {-1, arrowY}, {-1, 0});
    case eEdge::right:
        lower.x = gapToTarget + screen.x - right;
        return put(0, {0, 1}, {1, arrowY}, {1, 0});
    default:
        return {edge, {0, 0}};
    }
}

// The panel lies at the room's edge beside the arrow, as near to it as the screen allows.
void OverlayTooltip::PlacePanel(const Side& side, glm::vec2 arrow)
{
    const glm::vec2 screen(UIManager::Width(), UIManager::Height());
    const glm::vec2 room = _area->Size();
    _panel->SetWidth(std::clamp(room.x - 2 * margin, 260.0f, panelWidth));
    const glm::vec2 half = _panel->Size() * 0.5f;
    // Above the element the direction (0, 1) gives (0.5, 0), the middle of the panel's lower side;
    // to the right, (1, 0) gives (0, 0.5).
    const glm::vec2 pivot = (1.0f - side.direction) * 0.5f; // the side that touches the room's edge
    _panel->SetPivot(pivot);
    if (side.direction.x == 0) { // above or below
        // A panel 560 wide can't have its middle nearer to the left edge than 304, even with the
        // arrow at 100. On a screen 600 wide the upper limit would be 296; the max lifts it to
        // 304, as std::clamp needs its limits in order.
        float x = std::clamp(arrow.x, half.x + margin, std::max(half.x + margin, screen.x - half.x - margin));
        // A panel 250 high in a room of 200 sticks out by 250 + 24 - 200 = 74, so panel and arrow
        // both move 74 towards the element.
        const float beyond = std::max(_panel->Height() + margin - room.y, 0.0f); // the screen's edge
        _panel->SetAnchors({0, pivot.y});
        _panel->SetAnchoredPosition({x, -side.direction.y * beyond});
        _arrow->SetAnchoredY(_arrow->AnchoredPosition().y - side.direction.y * beyond);
    } else {
        float y = std::clamp(arrow.y, half.y + margin, std::max(half.y + margin, screen.y - half.y - margin));
        _panel->SetAnchors({pivot.x, 1});
        _panel->SetAnchoredPosition({0, -y});
    }
}

void OverlayTooltip::OnTipPressed()
{
    if (_slide.IsActive() || _waiting.IsActive()) return;
    // Looked up before Close, which forgets the explained element that ButtonMeant compares with.
    // A press by keys has no place on the screen, so it just closes the bubble.
    Button* meant = EventSystem::IsByKeys() ? nullptr : ButtonMeant();
    Close(meant != nullptr); // who goes on by a click has heard enough
    if (meant) meant->OnClick({});
}

// The bubble takes clicks on the whole screen. One on a button that it lights up counts there, too, and so does one on
// the answer to a question that came meanwhile.
Button* OverlayTooltip::ButtonMeant() const
{
    // The bubble would be hit first, so it lets input through for this one query.
    _group->SetBlocksInput(false);
    Graphic* below = EventSystem::HitAt(Input::Pointer());
    _group->SetBlocksInput(true);
    Button* button = below ? below->Self().GetAbove<Button>() : nullptr;
    // A button with a tooltip of its own doesn't count: a click on it closes this bubble and opens
    // no other.
    if (!button || !button->IsInteractable() || button->Self().Get<::Tooltip>()) return nullptr;
    if (button->Self().GetAbove<OverlayPopup>()) return button;
    // Outside a popup, the hit must lie on the explained element or below it in the tree, and not
    // under the panel, which hides what is behind it.
    const Object* object = &below->Self();
    while (object && !(_explained && object == &_explained->Self())) object = object->Parent();
    return object && !_panel->IsPixelInside(Input::Pointer()) ? button : nullptr;
}

void OverlayTooltip::SetTooltipClosedCallback(std::function<void()> onClosed, bool callFromBack)
{
    _onTooltipClosed = std::move(onClosed);
    _callFromBack = callFromBack;
}

void OverlayTooltip::Close(bool fromBack)
{
    if (!isOpen() || _fade.IsActive()) return;
    // Has to come before FadeScreen(false): NeedsDarkness compares it with _timeOpenStart, and
    // would otherwise keep the screen dark.
    _timeCloseStart = Clock::Unscaled();
    _target.Return();
    _icon.Return();
    const bool isPlaced = bool(_explained);
    _explained = nullptr;
    if (_activeTooltip) _activeTooltip->OnCloseToolTip();
    _activeTooltip = nullptr;
    // Killing _waiting keeps a bubble that is closed during its delay from being placed
    // afterwards.
    for (Tween* tween : {&_waiting, &_slide, &_fade}) tween->Kill();
    // The fade-in from ShowAt is held in no member, so it can only be stopped through its group.
    Tween::KillAll(*_group);
    UIManager::overlay()->FadeScreen(false, 0.5, 0.25);
    _group->SetInteractable(false); // or arrows would find it on its way out
    if (isPlaced) {                 // it may still be on its way
        const DAnimationCurve& curve = *GameData::ani().tooltipClose();
        _slide =
            TweenerExtentions::SetCurve(Tween::AnchoredPosition(_tip->Place(), {0, 0}, curve.duration), curve, "move");
    }
    _fade = Tween::Alpha(*_group, 0, fadeTime).OnDone([this, fromBack] { Closed(fromBack); });
    GameData::audio().sfx_UiTooltipDisappear()->Play();
}

void OverlayTooltip::Closed(bool fromBack)
{
    _slide.Kill();
    Hide();
    _group->SetBlocksInput(false);
    if (UIManager::current) UIManager::current->hoverManager->DisableFreeze("tooltip");
    // Emptied before the call, so a callback that sets a new one doesn't lose it. Each runs at
    // most once: closed from back with _callFromBack false, it is dropped without a call.
    auto closed = std::exchange(_onTooltipClosed, nullptr);
    if (closed && (!fromBack || _callFromBack)) closed();
}

// The element moves with the size of the window.
void OverlayTooltip::FollowTarget()
{
    // Measured from the last layout, not the last frame, so slow movement adds up: at one pixel a
    // frame the third one brings a new layout.
    if (_explained && glm::distance(_explained->CenterPixel(), _explainedAt) > 2) SetLayout(*_explained, _edge);
}

// On TVs the bubble keeps the focus.
void OverlayTooltip::OnUpdate()
{
    FollowTarget();
    if (!Platform::isTvOS() || !isOpen() || _fade.IsActive() || !UIManager::current) return;
    if (UIManager::overlay()->Popup()->isOpen() || Clock::Unscaled() - _timeCloseStart <= 1) return;
    _tip->SetEnabled(true);
    if (_tip->IsSelected()) return;
    // Explicit navigation without neighbours leaves the arrow keys nowhere to go.
    _tip->SetNavigation({.mode = Navigation::Mode::Explicit});
    Log::Info("Fixing Tooltip focus ");
    UIManager::current->hoverManager->SetFocus(_tip.Get(), HoverManager::ScrollFocus::Auto);
}
