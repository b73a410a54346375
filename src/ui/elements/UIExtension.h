#pragma once
#include "engine/canvas/Graphic.h"

// Shows, moves, sizes and colours elements of the interface. The element can be named by any component on its object.
class UIExtension {
public:
    static void Show(const Component& element) { element.Self().SetActive(true); }
    static void Hide(const Component& element) { element.Self().SetActive(false); }
    static void SetVisible(const Component& element, bool visible) { element.Self().SetActive(visible); }
    static void SetParentVisible(const Component& element, bool visible);
    static bool IsVisible(const Component& element) { return element.Self().IsActive(); } // whatever its parents are
    static Rectangle* GetRectTransform(const Component& element) { return element.Self().OwnRectangle(); }
    // On top of its new siblings, its local place kept.
    static void SetParent(const Component& element, Rectangle& parent);

    // The anchored position.
    static void SetPosition(const Component& element, float x, float y) { SetPosition(element, {x, y}); }
    static void SetPosition(const Component& element, glm::vec2 position)
    {
        Place(element).SetAnchoredPosition(position);
    }
    static void SetX(const Component& element, float x) { Place(element).SetAnchoredX(x); }
    static void SetY(const Component& element, float y) { Place(element).SetAnchoredY(y); }
    static void SetXRelative(const Component& element, float by) { SetX(element, GetX(element) + by); }
    static void SetYRelative(const Component& element, float by) { SetY(element, GetY(element) + by); }
    static glm::vec2 GetPosition(const Component& element) { return Place(element).AnchoredPosition(); }
    static float GetX(const Component& element) { return GetPosition(element).x; }
    static float GetY(const Component& element) { return GetPosition(element).y; }
    // Where toPos would have to be for its pivot to lie on that of rect.
    static glm::vec2 GetRelativeAnchoredPosition(const Rectangle& rect, const Rectangle& toPos);

    // The size difference: the size, unless the anchors stretch the element.
    static void SetDimensions(const Component& element, float width, float height)
    {
        SetDimensions(element, {width, height});
    }
    static void SetDimensions(const Component& element, glm::vec2 size) { Place(element).SetSizeDifference(size); }
    static void SetWidth(const Component& element, float width) { SetDimensions(element, width, GetHeight(element)); }
    static void SetHeight(const Component& element, float height) { SetDimensions(element, GetWidth(element), height); }
    static glm::vec2 GetDimensions(const Component& element) { return Place(element).SizeDifference(); }
    static float GetWidth(const Component& element) { return GetDimensions(element).x; }
    static float GetHeight(const Component& element) { return GetDimensions(element).y; }
    static float GetRectWidth(const Component& element) { return Place(element).Width(); } // as it is laid out
    static float GetRectHeight(const Component& element) { return Place(element).Height(); }

    // In x and y; z stays.
    static void SetScale(const Component& element, glm::vec2 scale);
    static void SetScale(const Component& element, float scale) { SetScale(element, glm::vec2(scale)); }
    static void SetScaleX(const Component& element, float x) { SetScale(element, {x, GetScaleY(element)}); }
    static void SetScaleY(const Component& element, float y) { SetScale(element, {GetScaleX(element), y}); }
    static glm::vec3 GetScale(const Component& element) { return element.Self().LocalScale(); }
    static float GetScaleX(const Component& element) { return GetScale(element).x; }
    static float GetScaleY(const Component& element) { return GetScale(element).y; }

    static void SetAlpha(Graphic& graphic, float alpha) { graphic.SetAlpha(alpha); }
    static void SetAlpha(const Rectangle& element, float alpha); // laid over the graphic's own colour
    static void SetColor(Graphic& graphic, int r, int g, int b, int a) { SetColor(graphic, glm::u8vec4(r, g, b, a)); }
    static void SetColor(Graphic& graphic, const glm::u8vec4& color) { graphic.SetColor(glm::vec4(color) / 255.0f); }
    static void SetColor(Graphic& graphic, const glm::vec4& color) { graphic.SetColor(color); }

private:
    static Rectangle& Place(const Component& element) { return *element.Self().OwnRectangle(); }
};
