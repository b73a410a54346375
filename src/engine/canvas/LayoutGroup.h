#pragma once
#include "engine/canvas/CanvasComponent.h"

// Places and sizes its child elements. Switched off, it leaves them where they are.
class LayoutGroup : public CanvasComponent {
public:
    struct Sides { // whole numbers
        Sides() = default;
        explicit Sides(const glm::vec4& all) : left(int(all.x)), top(int(all.y)), right(int(all.z)), bottom(int(all.w))
        {
        }
        int left = 0, top = 0, right = 0, bottom = 0;
        bool operator==(const Sides&) const = default;
    };

    const Sides& Padding() const { return _padding; }
    void SetPadding(const Sides& padding) { Change(_padding, padding); }
    glm::vec2 Spacing() const { return _spacing; }
    void SetSpacing(glm::vec2 spacing) { Change(_spacing, spacing); }
    glm::vec2 Alignment() const
    {
        return _alignment;
    } // of what doesn't fill the room: 0 is left and bottom, 1 right and top
    void SetAlignment(glm::vec2 alignment) { Change(_alignment, alignment); }

    virtual SizeWish SizeWished(Axis axis) const = 0;
    virtual void Arrange(Axis axis) = 0;

    void Read(const LayoutNode& settings) override;
    void Enabled() override { Place().ContentsChanged(); }
    void Disabled() override { Place().ContentsChanged(); }

    // What a member would get if there were room for it.
    static SizeWish WishOf(const Rectangle& member, int axis);

protected:
    template <class T> void Change(T& value, const T& to)
    {
        if (value == to) return;
        value = to;
        Place().ContentsChanged();
    }
    template <class Call> void ForMembers(Call call) const // active children that don't ask to be passed by
    {
        for (int i = 0; i < Self().ChildCount(); ++i) {
            Object& child = Self().Child(i);
            if (child.IsActive() && child.OwnRectangle() && child.OwnRectangle()->IsInLayout())
                call(*child.OwnRectangle());
        }
    }
    float PaddingAlong(int axis) const
    {
        return float(axis == 0 ? _padding.left + _padding.right : _padding.top + _padding.bottom);
    }
    float PaddingBefore(int axis) const { return float(axis == 0 ? _padding.left : _padding.top); }
    // Its share of free room that goes before the members, seen from the upper left.
    float AlignedBefore(int axis) const { return axis == 0 ? _alignment.x : 1 - _alignment.y; }
    static void Put(Rectangle& member, int axis, float fromUpperLeft, float size)
    {
        member.Drive(axis, fromUpperLeft, size);
    }

    Sides _padding;
    glm::vec2 _spacing{0}, _alignment{0, 1};
};
