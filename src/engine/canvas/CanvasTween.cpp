/*
 * Makes the tweens for properties of rectangles, groups, graphics and images. Each function hands
 * To a target, a channel, the goal as four numbers and the time. A channel holds how many of these
 * numbers count and two functions, one to read the present values and one to write new ones.
 * Writing goes through the setters, so a step of a tween has the same effects on layout and
 * drawing as any other change.
 */
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/scene/Tween.h"

// The tweens of rectangles and of what is seen on a canvas.
namespace {
// The cast isn't checked: a channel must only meet targets of its own type. The functions below
// keep to this by naming the channel and the target type together.
template <class T> const T& As(const Referable& target)
{
    return static_cast<const T&>(target);
}
template <class T> T& As(Referable& target)
{
    return static_cast<T&>(target);
}

// A property of two numbers.
template <auto Get, auto Set> const TweenChannel& Pair()
{
    // One constant for each pair of Get and Set, alive as long as the program, so the reference
    // returned stays valid. The members are template arguments and not captured, which lets the
    // lambdas become plain function pointers.
    static constexpr TweenChannel channel{
        2,
        [](const Referable& target, float* values) {
            glm::vec2 now = (As<Rectangle>(target).*Get)();
            values[0] = now.x, values[1] = now.y;
        },
        [](Referable& target, const float* values) { (As<Rectangle>(target).*Set)({values[0], values[1]}); },
    };
    return channel;
}

// One number.
template <class T, auto Get, auto Set> const TweenChannel& Single()
{
    // T is named apart from Get and Set because the target arrives as a Referable and has to be
    // cast before the members can be called.
    static constexpr TweenChannel channel{
        1,
        [](const Referable& target, float* values) { values[0] = (As<T>(target).*Get)(); },
        [](Referable& target, const float* values) { (As<T>(target).*Set)(values[0]); },
    };
    return channel;
}

template <auto Get, auto Set> const TweenChannel& Colored()
{
    static constexpr TweenChannel channel{
        4,
        [](const Referable& target, float* values) {
            glm::vec4 now = (As<Graphic>(target).*Get)();
            // Relies on the four floats of a glm::vec4 lying one behind the other.
            std::copy_n(&now.x, 4, values);
        },
        [](Referable& target, const float* values) {
            (As<Graphic>(target).*Set)({values[0], values[1], values[2], values[3]});
        },
    };
    return channel;
}

// One axis of the anchored position.
template <int axis> const TweenChannel& Anchored()
{
    static constexpr TweenChannel channel{
        1,
        [](const Referable& target, float* values) { values[0] = As<Rectangle>(target).AnchoredPosition()[axis]; },
        [](Referable& target, const float* values) {
            // The position is read anew at each step and just one axis replaced, so AnchoredX and
            // AnchoredY can run on the same rectangle at once. If x goes to 100 while y goes to
            // 50, neither sets the other back.
            glm::vec2 position = As<Rectangle>(target).AnchoredPosition();
            position[axis] = values[0];
            As<Rectangle>(target).SetAnchoredPosition(position);
        },
    };
    return channel;
}

glm::vec4 Wide(glm::vec2 pair)
{
    // The channel for pairs uses the first two numbers only; 30, 40 becomes 30, 40, 0, 0.
    return {pair, 0, 0};
}
} // namespace

Tween Tween::AnchoredPosition(Rectangle& rectangle, const glm::vec2& to, double seconds)
{
    // Writes both axes at each step, so it would overwrite what AnchoredX or AnchoredY does at the
    // same time.
    return To(rectangle, Pair<&Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition>(), Wide(to), seconds);
}

Tween Tween::AnchoredX(Rectangle& rectangle, float to, double seconds)
{
    // Fills all four numbers with the goal, of which a channel of one number reads the first.
    return To(rectangle, Anchored<0>(), glm::vec4(to), seconds);
}

Tween Tween::AnchoredY(Rectangle& rectangle, float to, double seconds)
{
    return To(rectangle, Anchored<1>(), glm::vec4(to), seconds);
}

Tween Tween::Size(Rectangle& rectangle, const glm::vec2& to, double seconds)
{
    return To(rectangle, Pair<&Rectangle::Size, &Rectangle::SetSize>(), Wide(to), seconds);
}

Tween Tween::Width(Rectangle& rectangle, float to, double seconds)
{
    return To(rectangle, Single<Rectangle, &Rectangle::Width, &Rectangle::SetWidth>(), glm::vec4(to), seconds);
}

Tween Tween::Height(Rectangle& rectangle, float to, double seconds)
{
    return To(rectangle, Single<Rectangle, &Rectangle::Height, &Rectangle::SetHeight>(), glm::vec4(to), seconds);
}

Tween Tween::LowerOffset(Rectangle& rectangle, const glm::vec2& to, double seconds)
{
    return To(rectangle, Pair<&Rectangle::LowerOffset, &Rectangle::SetLowerOffset>(), Wide(to), seconds);
}

Tween Tween::UpperOffset(Rectangle& rectangle, const glm::vec2& to, double seconds)
{
    return To(rectangle, Pair<&Rectangle::UpperOffset, &Rectangle::SetUpperOffset>(), Wide(to), seconds);
}

Tween Tween::LowerAnchor(Rectangle& rectangle, const glm::vec2& to, double seconds)
{
    return To(rectangle, Pair<&Rectangle::LowerAnchor, &Rectangle::SetLowerAnchor>(), Wide(to), seconds);
}

Tween Tween::UpperAnchor(Rectangle& rectangle, const glm::vec2& to, double seconds)
{
    return To(rectangle, Pair<&Rectangle::UpperAnchor, &Rectangle::SetUpperAnchor>(), Wide(to), seconds);
}

Tween Tween::Alpha(Group& group, float to, double seconds)
{
    // Fades everything that stands on the group too, since the alpha of groups is multiplied down
    // the tree while drawing.
    return To(group, Single<Group, &Group::Alpha, &Group::SetAlpha>(), glm::vec4(to), seconds);
}

Tween Tween::Alpha(Graphic& graphic, float to, double seconds)
{
    // Changes the alpha in the graphic's own colour and keeps red, green and blue. A Color tween
    // writes that alpha as well, so both at once on one graphic would overwrite each other.
    return To(graphic, Single<Graphic, &Graphic::Alpha, &Graphic::SetAlpha>(), glm::vec4(to), seconds);
}

Tween Tween::Color(Graphic& graphic, const glm::vec4& to, double seconds)
{
    return To(graphic, Colored<&Graphic::Color, &Graphic::SetColor>(), to, seconds);
}

Tween Tween::Fill(Image& image, float to, double seconds)
{
    return To(image, Single<Image, &Image::FilledShare, &Image::SetFilledShare>(), glm::vec4(to), seconds);
}
