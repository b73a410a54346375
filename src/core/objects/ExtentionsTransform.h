#pragma once
#include "engine/canvas/Rectangle.h"
#include "engine/controls/Button.h"

// Places canvas elements by single coordinates and over each other, and finds the objects that group what is made while
// the game runs.
class ExtentionsTransform {
public:
    static float x(const Rectangle& rectangle) { return rectangle.AnchoredPosition().x; }
    static float y(const Rectangle& rectangle) { return rectangle.AnchoredPosition().y; }
    static void x(Rectangle& rectangle, float value) { rectangle.SetAnchoredX(value); }
    static void y(Rectangle& rectangle, float value) { rectangle.SetAnchoredY(value); }
    static void left(Rectangle& rectangle, float value) { x(rectangle, value); }

    // Of the size difference.
    static float width(const Rectangle& rectangle) { return rectangle.SizeDifference().x; }
    static float height(const Rectangle& rectangle) { return rectangle.SizeDifference().y; }
    static void width(Rectangle& rectangle, float value);
    static void height(Rectangle& rectangle, float value);
    static void right(Rectangle& rectangle, float value) { width(rectangle, value); }

    // Offsets from the anchors: (x, -height) of the lower left corner, (width, y) of the upper right one.
    static void SetRect(Rectangle& rectangle, float x, float y, float width, float height);
    static void SetAnchors(Rectangle& rectangle, float minX, float minY, float maxX, float maxY);
    static void SetPivotAndAnchors(Rectangle& rectangle, glm::vec2 point);
    static void SetColor(Button& button, const glm::vec4& color); // of its image

    // What the element covers of the window, in pixels: from its upper left to its lower right corner, so the height is
    // negative. Empty without a canvas.
    static Rect TransformRectTransform(const Rectangle& rectangle);
    // Brings the element over such a rectangle, unturned and unscaled. Its anchors are its parent's lower left corner
    // then, its pivot is its own.
    static void InverseTransformRectTransform(Rectangle* rectangle, const Rect& pixels);

    static float TransformLength(const Object& object, float length); // along its own x axis, in the world
    static float InverseTransformLength(const Object& object, float length);

    // The object at the path, made where it is missing. Only the editor groups objects so; elsewhere there is none.
    static Object* GetEditorContainer(std::string_view path);
    static Object* GetUniqueEditorContainer(std::string_view path); // its last part is always made anew
    // The same, or a new object at the top of the scene.
    static Object& GetContainer(std::string_view path);
    static Object& GetUniqueContainer(std::string_view path);
};
