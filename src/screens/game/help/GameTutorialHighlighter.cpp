/*
 * Draws the light on what a tutorial step speaks of: an opening in the darkness, an arrow beside
 * it and a ring around a single land. Show stores the target and starts the glide and the fades.
 * Follow then places all three anew each frame, since the camera may move the land. The places are
 * computed on demand from _target in the overlay's coordinates, so Area and ArrowArea also tell
 * the guide what he shouldn't cover.
 */
#include "screens/game/help/GameTutorialHighlighter.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Image.h"
#include "map/GameMapLabelInfo.h"
#include "ui/elements/Backdrop.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UITools.h"
#include "ui/screens/UIManager.h"

void GameTutorialHighlighter::Init(Rectangle& overlay)
{
    const auto part = [&overlay](std::string_view path) { return PartFinder::Get<Rectangle>(overlay.Self(), path); };
    _overlay = overlay;
    _mask = part("Tutorial Content/Mask");
    _emptyTarget = part("Tutorial Content/emptyTarget");
    _landRing = part("Tutorial Content/landRing");
    _arrowRect = part("Tutorial Content/arrowContainer");
    _arrow = PartFinder::Get<Image>(overlay.Self(), "Tutorial Content/arrowContainer/imgArrow");
    _darkness = PartFinder::Get<Image>(overlay.Self(), "Tutorial Content/Mask/Background");
    _darkness->SetTexture(&Backdrop::White());
    _darkness->SetMaterial(&_opening);
    _opening.SetFloat("_Full", Config::blackTintAlphaGame);

    const DAnimationCurve& bounce = *GameData::ani().tutorial_Arrow();
    // Bounces the image inside its container without end. PlaceArrow moves only the container, so
    // the two don't disturb each other.
    TweenerExtentions::SetCurve(Tween::AnchoredPosition(_arrow->Place(), {15, 0}, bounce.duration), bounce, "bounce")
        .InWholeUnits()
        .SetLoops(-1);
    Tween::Scale(_landRing->Self(), 1.12f, 0.7).SetEase(Ease::SineInOut).SetLoops(-1, Repeat::BackAndForth);
}

void GameTutorialHighlighter::Show(const GameTutorialTarget& target, bool isFirst)
{
    // Stored first, since the arrow and the opening are both computed from it.
    _target = target;
    ShowArrow(isFirst);
    ShowOpening(isFirst);
}

void GameTutorialHighlighter::Follow()
{
    PlaceOpening();
    PlaceArrow();
    PlaceRing();
}

// The opening stays where it is while the caller fades the darkness. Follow must not run after
// this, as it would switch the ring on again; the caller clears _isOpen before.
void GameTutorialHighlighter::Hide()
{
    _arrowFade.Kill();
    _arrowFade = Tween::Alpha(*_arrow, 0, 0.5);
    _landRing->Self().SetActive(false);
}

void GameTutorialHighlighter::Reset()
{
    for (Tween* tween : {&_arrowFade, &_lowTween, &_highTween}) tween->Kill();
}

Rect GameTutorialHighlighter::Area() const
{
    return _target.Area(*_overlay);
}

// The opening

void GameTutorialHighlighter::ShowOpening(bool isFirst)
{
    // An empty start means no glide. Otherwise it starts from where the mask is now, even in the
    // middle of an earlier glide.
    _openingFrom = isFirst ? Rect() : Rect{_mask->LowerOffset(), _mask->UpperOffset()};
    const DAnimationCurve& curve = *GameData::ani().tutorial_Mask();
    const bool isGliding = !_openingFrom.IsEmpty();
    // Each corner has its own share from 0 to 1 and its own curve, so the low and the high edges
    // can move at different paces. Without a glide the share is 1 at once.
    auto glide = [&](Tween& tween, float& share, const char* name) {
        tween.Kill();
        share = isGliding ? 0 : 1;
        if (!isGliding) return;
        tween = Tween::Value(0, 1, curve.duration, [&share](float value) { share = value; }).SetOwner(*_overlay);
        TweenerExtentions::SetCurve(tween, curve, name);
    };
    glide(_lowTween, _lowShare, "min");
    glide(_highTween, _highShare, "max");
    if (isGliding && !_target.IsEmpty()) GameData::audio().sfx_UiTutorialModalMovement()->Play();
    PlaceOpening();
}

void GameTutorialHighlighter::PlaceOpening()
{
    const Rect target = Opening();
    const Rect from = _openingFrom.IsEmpty() ? target : _openingFrom;
    // The target is read anew each time, so the glide ends where the land is by then. With a low
    // corner going from (100, 100) to (300, 200), a share of 0.5 gives (200, 150).
    const Rect now{glm::mix(from.low, target.low, _lowShare), glm::mix(from.high, target.high, _highShare)};
    if (now == Rect{_mask->LowerOffset(), _mask->UpperOffset()}) return;
    _mask->SetOffsets(now.low, now.high);
    _opening.SetVector("_Canvas", glm::vec4(_darkness->Place().Size(), 0, 0));
    // The shader gets half the size: an opening of 200 by 80 becomes 100 and 40. Negative sizes
    // are raised to 0.
    _opening.SetVector("_Opening", glm::vec4(0, 0, glm::max(now.Size() * 0.5f, 0.0f)));
}

// Without a target it is a place outside of the picture.
Rect GameTutorialHighlighter::Opening() const
{
    // The result isn't empty even without a target, so the opening can glide out of the picture
    // like any other move.
    const Rect area = Area();
    const Rect outside = _emptyTarget->Inside();
    const glm::vec2 place = _emptyTarget->AnchoredPosition();
    return area.IsEmpty() ? Rect{outside.low + place, outside.high + place} : area;
}

// The arrow

Rect GameTutorialHighlighter::ArrowArea() const
{
    const glm::vec2 half = _arrowRect->Size() * 0.5f;
    const std::optional<glm::vec2> place = ArrowPlace(ArrowPoints());
    // Empty without a target or an arrow, so that it takes no room from the guide.
    return place && !_target.IsEmpty() ? Rect{*place - half, *place + half} : Rect();
}

// The arrow stands on the side opposite to where it points, 75 units from the edge to its middle.
// For an area from (100, 100) to (300, 200), up gives (200, 25), down (200, 275), left (375, 150)
// and right (25, 150).
std::optional<glm::vec2> GameTutorialHighlighter::ArrowPlace(eArrowPoints points) const
{
    constexpr float distance = 75;
    const Rect area = Opening();
    const glm::vec2 middle = area.Center();
    switch (points) {
    case eArrowPoints::up:
        return glm::vec2(middle.x, area.low.y - distance);
    case eArrowPoints::down:
        return glm::vec2(middle.x, area.high.y + distance);
    case eArrowPoints::left:
        return glm::vec2(area.high.x + distance, middle.y);
    case eArrowPoints::right:
        return glm::vec2(area.low.x - distance, middle.y);
    default:
        return std::nullopt;
    }
}

// From the side that the step wishes, or from the other one where that lies outside of the picture.
DTutorial::eArrowPoints GameTutorialHighlighter::ArrowPoints() const
{
    // Indexed by the value of the enum, as is the table of turns in PlaceArrow. Both have to
    // follow a change of its order.
    constexpr eArrowPoints opposite[] = {eArrowPoints::hide, eArrowPoints::down, eArrowPoints::up, eArrowPoints::right,
                                         eArrowPoints::left};
    const eArrowPoints wished = _target.ArrowPoints();
    const std::optional<glm::vec2> place = ArrowPlace(wished);
    // The arrow's middle must lie at least half its width inside the overlay. A step without an
    // arrow or a target keeps its wish.
    const bool isSeen =
        !place || _target.IsEmpty() || _overlay->Inside().Grown(-_arrowRect->Width() / 2).Contains(*place);
    return isSeen ? wished : opposite[std::size_t(wished)];
}

void GameTutorialHighlighter::ShowArrow(bool isFirst)
{
    constexpr double firstFade = 0.5;
    const eArrowPoints points = ArrowPoints();
    const double fade = GameData::ani().tutorial_Arrow()->duration / 4;
    _arrowFade.Kill();
    // Clears the flag before placing, since PlaceArrow does nothing while the arrow is leaving.
    auto appear = [this, points](double seconds) {
        _isArrowLeaving = false;
        PlaceArrow();
        if (points != eArrowPoints::hide) _arrowFade = Tween::Alpha(*_arrow, 1, seconds);
    };
    if (isFirst) {
        _arrow->SetAlpha(0);
        return appear(firstFade);
    }
    // The arrow stays at its old place while it fades out, and only then jumps to the new one and
    // fades in. With a curve of 2 seconds each fade takes 0.5.
    _isArrowLeaving = true;
    _arrowFade = Tween::Alpha(*_arrow, 0, fade).OnDone([appear, fade] { appear(fade); });
}

// What it points at may only just slide into the picture.
void GameTutorialHighlighter::PlaceArrow()
{
    if (_isArrowLeaving) return;
    // Decided anew each frame, so the arrow changes sides when the land moves too close to the
    // edge.
    const eArrowPoints points = ArrowPoints();
    const std::optional<glm::vec2> place = ArrowPlace(points);
    _arrowRect->Self().SetActive(bool(place));
    if (!place) return;
    constexpr float turns[] = {0, 90, -90, 180, 0}; // by where it points
    _arrowRect->SetAnchoredPosition(*place);
    _arrowRect->Self().SetLocalEuler({0, 0, turns[std::size_t(points)]});
}

// The ring

void GameTutorialHighlighter::PlaceRing()
{
    // A target that isn't a single land gives null, which PieceOn turns into no place, and the
    // ring is switched off.
    const auto piece = PieceOn(_target.SingleLand());
    _landRing->Self().SetActive(piece.has_value());
    if (piece) _landRing->SetAnchoredPosition(*piece);
}

std::optional<glm::vec2> GameTutorialHighlighter::PieceOn(const Territory* land) const
{
    const Camera* camera = UIManager::MainCamera();
    const Canvas* canvas = _overlay->NearestCanvas();
    // The place goes from the world through the camera to the canvas, so without a land or either
    // of them there is none.
    if (!land || !camera || !canvas) return {};
    return glm::vec2(UITools::GetWorldPosViaWorldCamToGuiCam(*camera, *canvas, GameMapLabelInfo::PlaceOf(*land)));
}

Rect GameTutorialHighlighter::NumberArea(const Territory* land) const
{
    constexpr float selected = 62; // it is larger then
    const auto piece = PieceOn(land);
    // A square of 124 units around the number: at (500, 300) it reaches from (438, 238) to (562,
    // 362).
    return piece ? Rect{*piece - selected, *piece + selected} : Rect();
}
