#include "engine/canvas/Rectangle.h"
#include "engine/base/Contain.h"
#include "engine/canvas/AspectFitter.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Mask.h"
#include "engine/drawing/Camera.h"

namespace {
std::vector<Ref<Rectangle>>& ChangedSizes()
{
    static auto& changed = *new std::vector<Ref<Rectangle>>;
    return changed;
}

// While an axis is being settled, its own contents may ask for it: they get the last value.
class Busy {
public:
    explicit Busy(bool& flag) : _flag(flag) { _flag = true; }
    ~Busy() { _flag = false; }

private:
    bool& _flag;
};
} // namespace

Rectangle::Rectangle(const Rectangle& original)
    : Component(original), _lowerAnchor(original._lowerAnchor), _upperAnchor(original._upperAnchor),
      _pivot(original._pivot), _anchored(original.AnchoredPosition()), _difference(original.SizeDifference()),
      _given(original._given), _minimum(original._minimum), _preferred(original._preferred),
      _flexible(original._flexible), _widest(original._widest), _isInLayout(original._isInLayout),
      _isFitted(original._isFitted)
{
}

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

void Rectangle::TreeChanged(Object& changed)
{
    for (Object* object = &changed; object; object = object->Parent()) {
        if (!object->_rectangle) continue;
        Canvas::Redraw();
        return object->_rectangle->ContentsChanged();
    }
}

// All that measured or arranged this element does it again when it is next asked.
void Rectangle::ContentsChanged()
{
    ++_changes;
    for (Object* object = &Self(); object; object = object->Parent()) {
        Rectangle* rectangle = object->_rectangle;
        if (!rectangle) continue;
        rectangle->_isMeasured[0] = rectangle->_isMeasured[1] = false;
        rectangle->_isArranged[0] = rectangle->_isArranged[1] = false;
    }
}

// Not counted as a change: whoever depends on it has settled the widths first.
void Rectangle::WidthChanged()
{
    for (Object* object = &Self(); object; object = object->Parent())
        if (Rectangle* rectangle = object->_rectangle) rectangle->_isMeasured[1] = rectangle->_isArranged[1] = false;
}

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
    Canvas::Redraw();
    ContentsChanged();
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

void Rectangle::SetAnchoredPosition(glm::vec2 position)
{
    SettleBoth();
    glm::vec2 by = position - _anchored;
    if (by == glm::vec2(0)) return;
    _anchored = position;
    Self()._position += glm::vec3(by, 0);
    Self().Moved();
}

void Rectangle::SetGiven(int axis, float difference)
{
    if (difference == _difference[axis]) return;
    _isFitted[axis] = false;
    _given[axis] = _lowerAnchor[axis] == _upperAnchor[axis] ? difference : -1;
    _difference[axis] = difference;
}

void Rectangle::SetSizeDifference(glm::vec2 difference)
{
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
    SetSizeDifference(size - (_upperAnchor - _lowerAnchor) * glm::vec2(Room(0), Room(1)));
}

void Rectangle::SetWidth(float width)
{
    SetSizeDifference({width - (_upperAnchor.x - _lowerAnchor.x) * Room(0), SizeDifference().y});
}

void Rectangle::SetHeight(float height)
{
    SetSizeDifference({SizeDifference().x, height - (_upperAnchor.y - _lowerAnchor.y) * Room(1)});
}

Rect Rectangle::Inside() const
{
    SettleBoth();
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
        glm::vec3 origin(toOwn * glm::vec4(ray.origin, 1)), way(toOwn * glm::vec4(ray.direction, 0));
        return glm::vec2(origin - way * (origin.z / way.z));
    }
    if (toWorld[0][1] == 0 && toWorld[1][0] == 0) // most elements aren't turned
        return (pixel - glm::vec2(toWorld[3])) / glm::vec2(toWorld[0][0], toWorld[1][1]);
    return glm::vec2(glm::inverse(toWorld) * glm::vec4(pixel, 0, 1));
}

bool Rectangle::IsPixelInside(glm::vec2 pixel) const
{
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
    Rect around{glm::vec2(std::numeric_limits<float>::max()), glm::vec2(std::numeric_limits<float>::lowest())};
    Camera* camera = NearestCamera();
    for (const glm::vec3& corner : Corners()) {
        glm::vec2 pixel(camera ? camera->ToPixel(corner) : corner);
        around.low = glm::min(around.low, pixel);
        around.high = glm::max(around.high, pixel);
    }
    return around;
}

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

const SizeWish& Rectangle::Wish(Axis along) const
{
    int axis = int(along);
    auto& self = const_cast<Rectangle&>(*this);
    if (axis == 1) SettleWidths();
    if (_isMeasured[axis]) return _wish[axis];
    self._isMeasured[axis] = true; // before: contents that ask back get the last value
    SizeWish wish;
    auto join = [&wish](const SizeWish& other) {
        wish.minimum = std::max(wish.minimum, other.minimum);
        wish.preferred = std::max(wish.preferred, other.preferred);
        wish.flexible = std::max(wish.flexible, other.flexible);
    };
    const PartList& parts = Parts();
    for (Graphic* graphic = parts.graphic; graphic; graphic = graphic->Next())
        if (graphic->IsEnabled()) join(graphic->SizeWished(along));
    if (parts.layout && parts.layout->IsEnabled()) join(parts.layout->SizeWished(along));
    if (parts.aspect && parts.aspect->IsEnabled()) parts.aspect->Wish(axis, wish);
    if (_minimum[axis] >= 0) wish.minimum = _minimum[axis];
    if (_preferred[axis] >= 0) wish.preferred = _preferred[axis];
    if (_flexible[axis] >= 0) wish.flexible = _flexible[axis];
    wish.preferred = std::max(wish.preferred, wish.minimum);
    if (axis == 0 && _widest >= 0)
        wish = {std::min(wish.minimum, _widest), std::min(wish.preferred, _widest), wish.flexible, _widest};
    self._wish[axis] = wish;
    return _wish[axis];
}

void Rectangle::SettleBoth() const
{
    Settle(0);
    Settle(1);
}

void Rectangle::Settle(int axis) const
{
    if (_seen[axis] == _changes || _isSettling[axis]) return;
    auto& self = const_cast<Rectangle&>(*this);
    Busy busy(self._isSettling[axis]);
    float room = 0, corner = 0;
    if (Rectangle* above = Above()) {
        above->Settle(axis);
        above->Arrange(axis);
        room = above->_size[axis];
        corner = -above->_pivot[axis] * room;
    }
    self.Fit(axis, room);
    float low = corner + _lowerAnchor[axis] * room, high = corner + _upperAnchor[axis] * room;
    float size = high - low + _difference[axis];
    float place = low + (high - low) * _pivot[axis] + _anchored[axis];
    if (size != _size[axis]) {
        self._size[axis] = size;
        Canvas::Redraw();
        if (axis == 0) self.WidthChanged();
        if (!_isToldChanged && Parts().hearsRect) {
            self._isToldChanged = true;
            ChangedSizes().push_back(self);
        }
    }
    if (place != Self()._position[axis]) {
        Self()._position[axis] = place;
        Self().Moved();
    }
    self._seen[axis] = _changes;
}

void Rectangle::Arrange(int axis)
{
    LayoutGroup* layout = Parts().layout;
    if (!layout || !layout->IsEnabled()) return;
    if (_isArranged[axis] && _arrangedSize[axis] == _size[axis]) return;
    _isArranged[axis] = true;
    _arrangedSize[axis] = _size[axis];
    layout->Arrange(Axis(axis));
}

void Rectangle::Fit(int axis, float room)
{
    LayoutGroup* layout = Above() && _isInLayout ? Above()->Parts().layout : nullptr;
    if (layout && (layout->IsEnabled() || _isDriven)) return; // switched off, it leaves things as they are
    if (_isFitted[axis])
        _difference[axis] = Wish(Axis(axis)).preferred - (_upperAnchor[axis] - _lowerAnchor[axis]) * room;
    if (AspectFitter* aspect = Parts().aspect; aspect && aspect->IsEnabled()) aspect->Fit(axis);
}

void Rectangle::Drive(int axis, float fromUpperLeft, float size)
{
    _lowerAnchor[axis] = _upperAnchor[axis] = float(axis);
    float toPivot = size * (axis == 0 ? _pivot.x : 1 - _pivot.y);
    _anchored[axis] = axis == 0 ? fromUpperLeft + toPivot : -fromUpperLeft - toPivot;
    _difference[axis] = size;
    _isDriven = true;
}

void Rectangle::PlaceAt(const glm::vec3& position)
{
    SettleBoth();
    _anchored += glm::vec2(position) - glm::vec2(Self()._position);
}

void Rectangle::SettleWidths() const
{
    if (_widthsSeen == _changes) return;
    auto& self = const_cast<Rectangle&>(*this);
    self._widthsSeen = _changes;
    Settle(0);
    if (!Parts().layout) return;
    for (int i = 0; i < Self().ChildCount(); ++i)
        if (Rectangle* child = Self().Child(i).OwnRectangle(); child && Self().Child(i).IsActive())
            child->SettleWidths();
}

void Rectangle::SettleBelow(int axis) const
{
    Settle(axis);
    auto go = [axis](auto& again, const Object& object) -> void {
        for (int i = 0; i < object.ChildCount(); ++i) {
            const Object& child = object.Child(i);
            if (!child.IsActive()) continue;
            if (child.OwnRectangle()) child.OwnRectangle()->Settle(axis);
            again(again, child);
        }
    };
    go(go, Self());
}

void Rectangle::LayoutNow() const
{
    SettleBelow(0);
    SettleBelow(1);
}

void Rectangle::LayoutAll()
{
    constexpr int most = 10; // listeners that always change something again wait for the next frame
    for (int round = 0; round < most && _settledAll != _changes; ++round) {
        _settledAll = _changes;
        for (Canvas* canvas : Canvas::All())
            if (canvas->GetMode() != Canvas::Mode::Nested) canvas->Place().LayoutNow();
        static std::vector<Ref<Rectangle>> told;
        told.swap(ChangedSizes());
        for (const auto& one : told) {
            if (!one) continue;
            one->_isToldChanged = false;
            auto& components = one->Self().Components();
            for (std::size_t i = 0; one && i < components.size(); ++i) {
                Component& component = *components[i];
                if (component._kind->hearsRect && component.IsEnabledInTree())
                    Contain("RectChanged", &component.Self(), [&] { component.RectChanged(); });
            }
        }
        told.clear();
    }
}

namespace {
// "top left", "fill", "left fill" or four numbers.
void ReadAnchor(const LayoutNode& settings, const std::vector<std::string>& words, glm::vec2& lower, glm::vec2& upper,
                glm::vec2& pivot)
{
    bool isNamed[2] = {false, false}, fills = false;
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
    settings.Read("pivot", _pivot);

    // Unless it says so itself, an element is as large as its contents wish, or reaches from anchor to anchor.
    constexpr float unwritten = -1e9f;
    glm::vec2 size{unwritten};
    settings.Read("size", size);
    settings.Read("width", size.x);
    settings.Read("height", size.y);
    for (int axis = 0; axis < 2; ++axis) {
        bool reaches = _upperAnchor[axis] != _lowerAnchor[axis];
        _isFitted[axis] = size[axis] == unwritten && !reaches;
        if (size[axis] == unwritten) continue;
        if (size[axis] < 0) settings.Fail("a size can't be negative; between anchors, a margin makes room");
        _given[axis] = size[axis];
        _difference[axis] = size[axis];
        if (reaches) settings.Fail("an element can't both reach between anchors and have a size of its own");
    }
    glm::vec4 margin{0};
    if (settings.Read("margin", margin)) ApplyMargin(margin, _anchored, _difference);
    glm::vec2 at;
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
