/*
 * Keeps the place and size of a canvas element as anchors, pivot, anchored position and size
 * difference, and derives its corners, its pixels and points in its space from them. What reads a
 * computed value settles the element first, so changes still pending above it are taken in.
 * Setters store the new facts and end in ContentsChanged, which makes settled values stale; a mere
 * move shifts the object at once instead. Read fills the same fields straight from a layout node
 * and reports a single change.
 */
#include "engine/canvas/Rectangle.h"
#include "engine/canvas/AspectFitter.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Mask.h"
#include "engine/drawing/Camera.h"

// Position and difference come through the getters, so the original is settled before it is
// copied. Settled sizes, wishes and the part list aren't taken over: the copy starts with _seen at
// 0 and works them out when first asked.
Rectangle::Rectangle(const Rectangle& original)
    : Component(original), _lowerAnchor(original._lowerAnchor), _upperAnchor(original._upperAnchor),
      _pivot(original._pivot), _anchored(original.AnchoredPosition()), _difference(original.SizeDifference()),
      _given(original._given), _minimum(original._minimum), _preferred(original._preferred),
      _flexible(original._flexible), _widest(original._widest), _isInLayout(original._isInLayout),
      _isFitted(original._isFitted)
{
}

// Sorts the components once and keeps the result until _arePartsKnown is cleared. Graphics are
// chained through _next in the order of the components; of the other kinds, the last one found
// counts.
const Rectangle::PartList& Rectangle::Parts() const
{
    if (_arePartsKnown) return _parts;
    _parts = {};
    Graphic* last = nullptr;
    for (const auto& component : Self().Components()) {
        _parts.hearsRect |= component->_kind->hearsRect;
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) {
            (last ? last->_next : _parts.graphic) = graphic;
            last = graphic;
            // The link may still be set from an earlier gathering, so the chain is ended anew at
            // each graphic.
            last->_next = nullptr;
        } else if (auto* layout = dynamic_cast<LayoutGroup*>(component.get())) {
            _parts.layout = layout;
        } else if (auto* group = dynamic_cast<Group*>(component.get())) {
            _parts.group = group;
        } else if (auto* mask = dynamic_cast<Mask*>(component.get())) {
            _parts.mask = mask;
        } else if (auto* canvas = dynamic_cast<Canvas*>(component.get())) {
            _parts.canvas = canvas;
        } else if (auto* aspect = dynamic_cast<AspectFitter*>(component.get())) {
            _parts.aspect = aspect;
        }
    }
    _arePartsKnown = true;
    return _parts;
}

// With the difference kept, the size follows the anchors: in a parent 200 wide, a difference of
// 100 gives 100 between anchors 0.5 and 0.5, but 300 between 0 and 1.
void Rectangle::SetAnchors(glm::vec2 lower, glm::vec2 upper)
{
    if (lower == _lowerAnchor && upper == _upperAnchor) return;
    _lowerAnchor = lower;
    _upperAnchor = upper;
    ContentsChanged();
}

void Rectangle::SetPivot(glm::vec2 pivot)
{
    if (pivot == _pivot) return;
    _pivot = pivot;
    // Where both anchors meet, a new pivot changes neither size nor place, so Settle would ask for
    // no redraw, though the rectangle now lies differently around its pivot.
    Canvas::Redraw();
    ContentsChanged();
}

void Rectangle::SettleBoth() const
{
    Settle(0);
    Settle(1);
}

// A layout above may still have to move or size this element.
glm::vec2 Rectangle::AnchoredPosition() const
{
    SettleBoth();
    return _anchored;
}

glm::vec2 Rectangle::SizeDifference() const
{
    SettleBoth();
    return _difference;
}

// Sizes don't depend on the position, so no new layout is needed. Settling first makes the
// object's place agree with _anchored; then the same step is right for both.
void Rectangle::SetAnchoredPosition(glm::vec2 position)
{
    SettleBoth();
    glm::vec2 by = position - _anchored;
    if (by == glm::vec2(0)) return;
    _anchored = position;
    Self()._position += glm::vec3(by, 0);
    Self().Moved();
}

// A new length ends the fitting of its axis. Where the anchors meet, the difference is the size
// itself and is remembered as given; between spread anchors it is only a remainder, hence -1. The
// caller has to report the change.
void Rectangle::SetGiven(int axis, float difference)
{
    if (difference == _difference[axis]) return;
    _isFitted[axis] = false;
    _given[axis] = _lowerAnchor[axis] == _upperAnchor[axis] ? difference : -1;
    _difference[axis] = difference;
}

void Rectangle::SetSizeDifference(glm::vec2 difference)
{
    // This also settles the element, so SetGiven compares with current differences and leaves an
    // axis alone whose value stays.
    if (difference == SizeDifference()) return;
    SetGiven(0, difference.x);
    SetGiven(1, difference.y);
    ContentsChanged();
}

void Rectangle::SetOffsets(glm::vec2 lower, glm::vec2 upper)
{
    SetSizeDifference(upper - lower);
    SetAnchoredPosition(glm::mix(lower, upper, _pivot));
}

// Works on the caller's values, so that SetMargin can pass them on to setters while Read changes
// the fields directly. Between spread anchors, 10 on the left and 30 on the right make a
// difference of -40 and, with the pivot at 0.5, a position of -10. Where anchors meet, the size
// stays, and a margin counts only at 0 or 1.
void Rectangle::ApplyMargin(const glm::vec4& sides, glm::vec2& position, glm::vec2& difference) const
{
    const glm::vec2 lower(sides.x, sides.w), upper(-sides.z, -sides.y);
    for (int axis = 0; axis < 2; ++axis) {
        if (_upperAnchor[axis] == _lowerAnchor[axis]) { // from the side where it stands
            if (_lowerAnchor[axis] == 0) position[axis] = lower[axis];
            if (_lowerAnchor[axis] == 1) position[axis] = upper[axis];
            continue;
        }
        difference[axis] = upper[axis] - lower[axis];
        position[axis] = glm::mix(lower[axis], upper[axis], _pivot[axis]);
    }
}

void Rectangle::SetMargin(const glm::vec4& sides)
{
    glm::vec2 position = AnchoredPosition(), difference = SizeDifference();
    ApplyMargin(sides, position, difference);
    SetSizeDifference(difference);
    SetAnchoredPosition(position);
}

void Rectangle::Fill(float margin)
{
    SetAnchors(glm::vec2(0), glm::vec2(1));
    SetOffsets(glm::vec2(margin), glm::vec2(-margin));
}

// The parent's settled length, or 0 without a rectangle above.
float Rectangle::Room(int axis) const
{
    const Rectangle* above = Above();
    if (!above) return 0;
    above->Settle(axis);
    return above->_size[axis];
}

glm::vec2 Rectangle::Size() const
{
    SettleBoth();
    return _size;
}

float Rectangle::Width() const
{
    Settle(0);
    return _size.x;
}

float Rectangle::Height() const
{
    Settle(1);
    return _size.y;
}

void Rectangle::SetSize(glm::vec2 size)
{
    // Takes off what the anchors already span: for 100 between anchors 0 and 1 in a parent of 300,
    // the difference is -200. It stays so when the parent grows, and the size grows too.
    SetSizeDifference(size - (_upperAnchor - _lowerAnchor) * glm::vec2(Room(0), Room(1)));
}

void Rectangle::SetWidth(float width)
{
    // The height gets its own settled difference back, which SetGiven ignores, so a fitted height
    // stays fitted.
    SetSizeDifference({width - (_upperAnchor.x - _lowerAnchor.x) * Room(0), SizeDifference().y});
}

void Rectangle::SetHeight(float height)
{
    SetSizeDifference({SizeDifference().x, height - (_upperAnchor.y - _lowerAnchor.y) * Room(1)});
}

Rect Rectangle::Inside() const
{
    SettleBoth();
    // A size of 200 by 100 with the pivot at (0.5, 0) reaches from (-100, 0) to (100, 100).
    return {-_pivot * _size, (1.0f - _pivot) * _size};
}

std::array<glm::vec2, 4> Rectangle::OwnCorners() const
{
    Rect inside = Inside();
    return {inside.low, {inside.low.x, inside.high.y}, inside.high, {inside.high.x, inside.low.y}};
}

std::array<glm::vec3, 4> Rectangle::Corners() const
{
    const glm::mat4& toWorld = Self().ToWorld();
    std::array<glm::vec3, 4> corners;
    std::array<glm::vec2, 4> own = OwnCorners();
    for (int i = 0; i < 4; ++i) corners[i] = glm::vec3(toWorld * glm::vec4(own[i], 0, 1));
    return corners;
}

glm::vec2 Rectangle::CenterIn(const Rectangle& other) const
{
    glm::vec4 center = Self().ToWorld() * glm::vec4(Inside().Center(), 0, 1);
    return glm::vec2(glm::inverse(other.Self().ToWorld()) * center);
}

// The camera of the world canvas that it stands on; none on the screen's, whose world is the pixels.
Camera* Rectangle::NearestCamera() const
{
    Canvas* canvas = NearestCanvas();
    return canvas && canvas->GetMode() == Canvas::Mode::World ? canvas->GetCamera() : nullptr;
}

glm::vec2 Rectangle::FromPixel(glm::vec2 pixel) const
{
    const glm::mat4& toWorld = Self().ToWorld();
    if (Camera* camera = NearestCamera()) { // where the view through the pixel meets its plane
        Ray ray = camera->RayThrough(pixel);
        glm::mat4 toOwn = glm::inverse(toWorld);
        // The origin is a point and takes part in the shift of the matrix (1); the direction only
        // turns and scales (0).
        glm::vec3 origin(toOwn * glm::vec4(ray.origin, 1)), way(toOwn * glm::vec4(ray.direction, 0));
        // In its own space the element lies at z = 0. From z = 5 with a direction of -1, the ray
        // gets there after 5 steps.
        return glm::vec2(origin - way * (origin.z / way.z));
    }
    // Without these two terms x and y don't mix, so taking off the shift and dividing by the scale
    // replaces the inverse matrix.
    if (toWorld[0][1] == 0 && toWorld[1][0] == 0) // most elements aren't turned
        return (pixel - glm::vec2(toWorld[3])) / glm::vec2(toWorld[0][0], toWorld[1][1]);
    return glm::vec2(glm::inverse(toWorld) * glm::vec4(pixel, 0, 1));
}

bool Rectangle::IsPixelInside(glm::vec2 pixel) const
{
    // Compared in its own space, so a turned element is tested by its real outline and not by the
    // upright Pixels.
    return Inside().Contains(FromPixel(pixel));
}

glm::vec2 Rectangle::CenterPixel() const
{
    glm::vec3 center(Self().ToWorld() * glm::vec4(Inside().Center(), 0, 1));
    Camera* camera = NearestCamera();
    return glm::vec2(camera ? camera->ToPixel(center) : center);
}

Rect Rectangle::Pixels() const
{
    // Starts inside out, so the first corner sets both ends.
    Rect around{glm::vec2(std::numeric_limits<float>::max()), glm::vec2(std::numeric_limits<float>::lowest())};
    Camera* camera = NearestCamera();
    for (const glm::vec3& corner : Corners()) {
        glm::vec2 pixel(camera ? camera->ToPixel(corner) : corner);
        around.low = glm::min(around.low, pixel);
        around.high = glm::max(around.high, pixel);
    }
    return around;
}

// Reports a change even when the size is the same as before.
void Rectangle::SetPreferred(glm::vec2 size)
{
    _preferred = size;
    ContentsChanged();
}

void Rectangle::SetInLayout(bool inLayout)
{
    if (inLayout == _isInLayout) return;
    _isInLayout = inLayout;
    ContentsChanged();
}

// Switched off, an axis keeps the length it was last fitted to, as that stays in _difference.
void Rectangle::SetFitted(bool width, bool height)
{
    if (_isFitted == std::array{width, height}) return;
    _isFitted = {width, height};
    ContentsChanged();
}

Canvas* Rectangle::NearestCanvas() const
{
    for (const Object* object = &Self(); object; object = object->Parent())
        if (object->OwnRectangle() && object->OwnRectangle()->OwnCanvas()) return object->OwnRectangle()->OwnCanvas();
    return nullptr;
}

namespace {
// "top left", "fill", "left fill" or four numbers.
void ReadAnchor(const LayoutNode& settings, const std::vector<std::string>& words, glm::vec2& lower, glm::vec2& upper,
                glm::vec2& pivot)
{
    bool isNamed[2] = {false, false}, fills = false;
    // The pivot goes to the same side as the anchors, so at position 0 the element touches that
    // side from within.
    auto name = [&](int axis, float at) { isNamed[axis] = true, lower[axis] = upper[axis] = pivot[axis] = at; };
    for (const std::string& word : words) {
        if (word == "left")
            name(0, 0);
        else if (word == "right")
            name(0, 1);
        else if (word == "bottom")
            name(1, 0);
        else if (word == "top")
            name(1, 1);
        else if (word == "fill")
            fills = true;
        else if (word != "center")
            settings.Fail("anchor can't be \"" + word + "\"");
    }
    // Applied after all words, so their order doesn't matter. "left fill" puts x at 0 with its
    // pivot, and lets y reach from 0 to 1 with the pivot at 0.5.
    for (int axis = 0; axis < 2; ++axis) {
        if (isNamed[axis]) continue;
        lower[axis] = fills ? 0 : 0.5f;
        upper[axis] = fills ? 1 : 0.5f;
        pivot[axis] = 0.5f;
    }
}
} // namespace

void Rectangle::Read(const LayoutNode& settings)
{
    glm::vec4 share;
    std::vector<std::string> words;
    if (settings.ReadWords("anchor", words)) ReadAnchor(settings, words, _lowerAnchor, _upperAnchor, _pivot);
    if (settings.Read("anchors", share)) {
        _lowerAnchor = {share.x, share.y};
        _upperAnchor = {share.z, share.w};
    }
    // Read after the anchor words, which set a pivot too, so that a written one wins.
    settings.Read("pivot", _pivot);

    // Unless it says so itself, an element is as large as its contents wish, or reaches from anchor to anchor.
    constexpr float unwritten = -1e9f;
    glm::vec2 size{unwritten};
    settings.Read("size", size);
    settings.Read("width", size.x);
    settings.Read("height", size.y);
    for (int axis = 0; axis < 2; ++axis) {
        bool reaches = _upperAnchor[axis] != _lowerAnchor[axis];
        // Only an axis without a written size whose anchors meet is fitted to its contents.
        _isFitted[axis] = size[axis] == unwritten && !reaches;
        if (size[axis] == unwritten) continue;
        if (size[axis] < 0) settings.Fail("a size can't be negative; between anchors, a margin makes room");
        _given[axis] = size[axis];
        _difference[axis] = size[axis];
        if (reaches) settings.Fail("an element can't both reach between anchors and have a size of its own");
    }
    glm::vec4 margin{0};
    // Needs the final anchors and pivot, so it comes after them.
    if (settings.Read("margin", margin)) ApplyMargin(margin, _anchored, _difference);
    glm::vec2 at;
    // Added to what the margin gave: 10 from the left and an "at" of 5 make 15.
    if (settings.Read("at", at)) _anchored += at;
    settings.Read("minimum", _minimum);
    settings.Read("preferred", _preferred);
    settings.Read("flexible", _flexible);
    settings.Read("widest", _widest);
    settings.Read("in-layout", _isInLayout);
    ContentsChanged();

    float degrees = 0;
    if (settings.Read("rotation", degrees)) Self().SetLocalEuler({0, 0, degrees});
    glm::vec2 scale{1};
    if (settings.Read("scale", scale)) Self().SetLocalScale({scale, 1});
}
