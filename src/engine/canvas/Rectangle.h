#pragma once
#include "engine/base/Rect.h"
#include "engine/scene/Object.h"
#include <array>

class AspectFitter;
class Camera;
class Canvas;
class Graphic;
class Group;
class LayoutGroup;
class Mask;

enum class Axis { Horizontal, Vertical };

// How long an element would like to be along one axis.
struct SizeWish {
    float minimum = 0, preferred = 0;
    float flexible = 0; // its share of the room that is left
    float most = 1e9f;  // it never gets longer
};

// The place and size of a canvas element, given by two anchors in its parent's rectangle (0..1), an anchored position
// and a size difference. Computed values are never stale: reading one first lays out what it depends on.
class Rectangle final : public Component {
public:
    glm::vec2 LowerAnchor() const { return _lowerAnchor; }
    glm::vec2 UpperAnchor() const { return _upperAnchor; }
    void SetLowerAnchor(glm::vec2 anchor) { SetAnchors(anchor, _upperAnchor); }
    void SetUpperAnchor(glm::vec2 anchor) { SetAnchors(_lowerAnchor, anchor); }
    void SetAnchors(glm::vec2 lower, glm::vec2 upper); // keeps position and size difference
    void SetAnchors(glm::vec2 both) { SetAnchors(both, both); }
    glm::vec2 Pivot() const { return _pivot; }
    void SetPivot(glm::vec2 pivot); // keeps them too

    glm::vec2 AnchoredPosition() const; // of the pivot, from its place between the anchors
    void SetAnchoredPosition(glm::vec2 position);
    void SetAnchoredX(float x) { SetAnchoredPosition({x, AnchoredPosition().y}); }
    void SetAnchoredY(float y) { SetAnchoredPosition({AnchoredPosition().x, y}); }
    glm::vec2 SizeDifference() const; // between its size and the distance of its anchors; may be negative
    void SetSizeDifference(glm::vec2 difference);

    // The same facts seen otherwise: from the lower anchor to the lower left corner, from the upper one to the other.
    glm::vec2 LowerOffset() const { return AnchoredPosition() - SizeDifference() * _pivot; }
    glm::vec2 UpperOffset() const { return AnchoredPosition() + SizeDifference() * (1.0f - _pivot); }
    void SetOffsets(glm::vec2 lower, glm::vec2 upper);
    void SetLowerOffset(glm::vec2 offset) { SetOffsets(offset, UpperOffset()); }
    void SetUpperOffset(glm::vec2 offset) { SetOffsets(LowerOffset(), offset); }
    void SetMargin(const glm::vec4& sides); // to where it is anchored: left, top, right, bottom
    void Fill(float margin = 0);            // its parent's whole rectangle

    glm::vec2 Size() const;
    float Width() const;
    float Height() const;
    void SetSize(glm::vec2 size); // whatever the anchors
    void SetWidth(float width);
    void SetHeight(float height);

    Rect Inside() const; // in its own space: the pivot is 0
    // Lower left, upper left, upper right, lower right.
    std::array<glm::vec3, 4> Corners() const; // in the world
    std::array<glm::vec2, 4> OwnCorners() const;
    glm::vec2 CenterIn(const Rectangle& other) const; // its centre in the space of another
    glm::vec2 CenterPixel() const;
    Rect Pixels() const; // what it covers of the window, upright
    bool IsPixelInside(glm::vec2 pixel) const;
    glm::vec2 FromPixel(glm::vec2 pixel) const; // in its own space

    // What it asks of the layout it stands in. An axis below 0 leaves that to its text, picture or own layout.
    void SetPreferred(glm::vec2 size);
    void SetInLayout(bool inLayout); // false: the layout passes it by
    bool IsInLayout() const { return _isInLayout; }
    // As long as its contents wish, outside of layouts too; until its length is set.
    void SetFitted(bool width, bool height);
    bool IsFitted(Axis axis) const { return _isFitted[int(axis)]; }

    float MinimumWidth() const { return Wish(Axis::Horizontal).minimum; }
    float PreferredWidth() const { return Wish(Axis::Horizontal).preferred; }
    float PreferredHeight() const { return Wish(Axis::Vertical).preferred; }
    const SizeWish& Wish(Axis axis) const;

    // Its length was set, and doesn't come from its contents.
    bool HasOwnLength(int axis) const { return _given[axis] >= 0 && !_isFitted[axis]; }

    // Lays out what is dirty at this element and below it. Nobody has to: it only brings the work forward.
    void LayoutNow() const;
    static void LayoutAll(); // all canvases; then RectChanged is called where sizes changed. Every frame does it
    // What it contains wishes another size from now on.
    void ContentsChanged();

    Rectangle* Above() const { return Self().Parent() ? Self().Parent()->OwnRectangle() : nullptr; }
    Canvas* NearestCanvas() const; // at or above it

    // What else stands on its object.
    Graphic* FirstGraphic() const { return Parts().graphic; }
    Group* OwnGroup() const { return Parts().group; }
    Mask* OwnMask() const { return Parts().mask; }
    Canvas* OwnCanvas() const { return Parts().canvas; }

    Rectangle() = default;
    Rectangle(const Rectangle& original);
    void Read(const LayoutNode& settings) override;

private:
    friend class Object;
    friend class Canvas;
    friend class LayoutGroup;
    friend class AspectFitter;
    struct PartList {
        Graphic* graphic = nullptr;
        Group* group = nullptr;
        Mask* mask = nullptr;
        Canvas* canvas = nullptr;
        LayoutGroup* layout = nullptr;
        AspectFitter* aspect = nullptr;
        bool hearsRect = false;
    };

    static void TreeChanged(Object& changed); // it came, goes, was shown, hidden or reordered

    const PartList& Parts() const;
    Camera* NearestCamera() const;
    void Settle(int axis) const;
    void SettleBoth() const;
    void SettleWidths() const; // of all that its height wish depends on
    void SettleBelow(int axis) const;
    void Arrange(int axis);
    void Fit(int axis, float room);
    void Drive(int axis, float fromUpperLeft, float size); // by the layout it stands in
    void PlaceAt(const glm::vec3& position);               // for Object::SetLocalPosition
    void SetGiven(int axis, float difference);
    void ApplyMargin(const glm::vec4& sides, glm::vec2& position, glm::vec2& difference) const;
    void WidthChanged();
    float Room(int axis) const;

    static inline unsigned _changes = 1; // of anything that sizes depend on
    static inline unsigned _settledAll = 0;

    glm::vec2 _lowerAnchor{0.5f}, _upperAnchor{0.5f}, _pivot{0.5f}, _anchored{0}, _difference{0};
    glm::vec2 _given{-1}; // the size last set by other than layouts
    glm::vec2 _minimum{-1}, _preferred{-1}, _flexible{-1};
    float _widest = -1; // its contents may wish for more, and a text wraps there; below 0: as they wish
    bool _isInLayout = true;
    std::array<bool, 2> _isFitted{};

    glm::vec2 _size{0};
    std::array<SizeWish, 2> _wish;
    glm::vec2 _arrangedSize{0};
    unsigned _seen[2] = {0, 0}, _widthsSeen = 0;
    bool _isSettling[2] = {false, false}, _isMeasured[2] = {false, false}, _isArranged[2] = {false, false};
    bool _isToldChanged = false;
    bool _isDriven = false; // a layout has placed it
    mutable PartList _parts;
    mutable bool _arePartsKnown = false;
};

template <> inline Rectangle* Object::Get<Rectangle>() const
{
    return OwnRectangle();
}
