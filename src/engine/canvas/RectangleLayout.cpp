// How elements get their place and size: each is settled when somebody first asks for them.
#include "engine/base/Contain.h"
#include "engine/canvas/AspectFitter.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/Rectangle.h"

namespace {
// Elements whose size changed and whose components want to hear of it, until LayoutAll tells them.
// The list is never deleted, so it can still be used while the program's statics are being
// destroyed.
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

// Starts at the nearest rectangle, at the object or above it; ContentsChanged goes on upwards from
// there.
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
    // The new count makes every element settle again when asked, while measuring and arranging are
    // repeated only from here upwards.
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

const SizeWish& Rectangle::Wish(Axis along) const
{
    int axis = int(along);
    auto& self = const_cast<Rectangle&>(*this);
    // Must come before the flag is looked at: a width that changes here clears _isMeasured for the
    // height.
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
    // What is set on the element replaces what its contents wish, even if it is less.
    if (_minimum[axis] >= 0) wish.minimum = _minimum[axis];
    if (_preferred[axis] >= 0) wish.preferred = _preferred[axis];
    if (_flexible[axis] >= 0) wish.flexible = _flexible[axis];
    wish.preferred = std::max(wish.preferred, wish.minimum);
    // Comes last, so it limits even the minimum: with a widest of 300, a wish of 500 becomes 300.
    if (axis == 0 && _widest >= 0)
        wish = {std::min(wish.minimum, _widest), std::min(wish.preferred, _widest), wish.flexible, _widest};
    self._wish[axis] = wish;
    return _wish[axis];
}

// Goes up first and then computes its own place, so asking one element settles all those above it
// on this axis. It stops early if nothing changed since the last time, or if it is already under
// way further up the call chain.
void Rectangle::Settle(int axis) const
{
    if (_seen[axis] == _changes || _isSettling[axis]) return;
    auto& self = const_cast<Rectangle&>(*this);
    Busy busy(self._isSettling[axis]);
    float room = 0, corner = 0;
    if (Rectangle* above = Above()) {
        above->Settle(axis);
        // The layout above may write this element's anchors, position and difference through
        // Drive, so it runs before they are read.
        above->Arrange(axis);
        room = above->_size[axis];
        corner = -above->_pivot[axis] * room;
    }
    self.Fit(axis, room);
    // A parent 400 wide with its pivot in the middle has its corner at -200. Anchors 0 and 1 give
    // -200 and 200; a difference of -20 makes the size 380, and pivot 0.5 puts the place at 0.
    float low = corner + _lowerAnchor[axis] * room, high = corner + _upperAnchor[axis] * room;
    float size = high - low + _difference[axis];
    float place = low + (high - low) * _pivot[axis] + _anchored[axis];
    if (size != _size[axis]) {
        self._size[axis] = size;
        Canvas::Redraw();
        if (axis == 0) self.WidthChanged();
        // The flag keeps an element from being listed twice before it is told.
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
    // Set before the layout runs: children that are asked for their place meanwhile come back here
    // and must not start it again.
    _isArranged[axis] = true;
    _arrangedSize[axis] = _size[axis];
    layout->Arrange(Axis(axis));
}

void Rectangle::Fit(int axis, float room)
{
    // A layout that is on decides the length itself; one that is off still holds back the fitting
    // if it has placed this element before.
    LayoutGroup* layout = Above() && _isInLayout ? Above()->Parts().layout : nullptr;
    if (layout && (layout->IsEnabled() || _isDriven)) return; // switched off, it leaves things as they are
    if (_isFitted[axis])
        _difference[axis] = Wish(Axis(axis)).preferred - (_upperAnchor[axis] - _lowerAnchor[axis]) * room;
    if (AspectFitter* aspect = Parts().aspect; aspect && aspect->IsEnabled()) aspect->Fit(axis);
}

// Pins both anchors to the left or the top, where y counts downwards: 30 from the top with a
// height of 40 and the pivot at 0.5 gives -50. _given stays untouched, so the element's own length
// isn't lost.
void Rectangle::Drive(int axis, float fromUpperLeft, float size)
{
    _lowerAnchor[axis] = _upperAnchor[axis] = float(axis);
    float toPivot = size * (axis == 0 ? _pivot.x : 1 - _pivot.y);
    _anchored[axis] = axis == 0 ? fromUpperLeft + toPivot : -fromUpperLeft - toPivot;
    _difference[axis] = size;
    _isDriven = true;
}

// Has to run while the object still holds its old position, as the step is measured from there.
void Rectangle::PlaceAt(const glm::vec3& position)
{
    SettleBoth();
    _anchored += glm::vec2(position) - glm::vec2(Self()._position);
}

void Rectangle::SettleWidths() const
{
    if (_widthsSeen == _changes) return;
    auto& self = const_cast<Rectangle&>(*this);
    // Noted before the work, so that questions coming back during it end at once.
    self._widthsSeen = _changes;
    Settle(0);
    // Without a layout, the children have no part in its height wish.
    if (!Parts().layout) return;
    for (int i = 0; i < Self().ChildCount(); ++i)
        if (Rectangle* child = Self().Child(i).OwnRectangle(); child && Self().Child(i).IsActive())
            child->SettleWidths();
}

void Rectangle::SettleBelow(int axis) const
{
    Settle(axis);
    // Gets itself as an argument to call itself again. Objects without a rectangle are passed
    // through, hidden ones are left out with all below them.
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
    // Widths first, since height wishes are measured at settled widths.
    SettleBelow(0);
    SettleBelow(1);
}

void Rectangle::LayoutAll()
{
    constexpr int most = 10; // listeners that always change something again wait for the next frame
    for (int round = 0; round < most && _settledAll != _changes; ++round) {
        // Noted before the listeners run, so a change they make leads to another round.
        _settledAll = _changes;
        for (Canvas* canvas : Canvas::All())
            if (canvas->GetMode() != Canvas::Mode::Nested) canvas->Place().LayoutNow();
        static std::vector<Ref<Rectangle>> told;
        // Sizes that change while listeners are told go into the other list, and this one can be
        // walked undisturbed.
        told.swap(ChangedSizes());
        for (const auto& one : told) {
            if (!one) continue;
            // Cleared before telling, so that the element can be listed again if a listener
            // resizes it.
            one->_isToldChanged = false;
            auto& components = one->Self().Components();
            // A listener may add components or destroy the element, hence the index and the check
            // before each step.
            for (std::size_t i = 0; one && i < components.size(); ++i) {
                Component& component = *components[i];
                if (component._kind->hearsRect && component.IsEnabledInTree())
                    Contain("RectChanged", &component.Self(), [&] { component.RectChanged(); });
            }
        }
        told.clear();
    }
}
