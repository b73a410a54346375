/*
 * Builds the tweens that move, scale and turn an Object. A plain move or scaling to a target gives
 * To a channel, a pair of functions that read and write three values or one axis. Rotations,
 * punches, shakes and jumps go through Around, which keeps the value found at the first step and
 * has a lambda write the new value from that start and the share done. They never build on the
 * step before, so rounding errors do not add up.
 */
#include "engine/scene/Object.h"
#include "engine/scene/TweenState.h"
#include <cmath>
#include <numbers>
#include <optional>
#include <random>

// The tweens of objects: where they are, how large, how they are turned.
namespace {
template <auto Get, auto Set> const TweenChannel& ObjectChannel()
{
    // Getter and setter are template arguments, so the lambdas capture nothing and the channel can
    // be constexpr; being static, it can be returned by reference.
    static constexpr TweenChannel channel{
        3,
        [](const Referable& target, float* values) {
            glm::vec3 now = (static_cast<const Object&>(target).*Get)();
            values[0] = now.x, values[1] = now.y, values[2] = now.z;
        },
        [](Referable& target, const float* values) {
            (static_cast<Object&>(target).*Set)(glm::vec3(values[0], values[1], values[2]));
        },
    };
    return channel;
}

template <auto Get, auto Set, int Axis> const TweenChannel& AxisChannel()
{
    static constexpr TweenChannel channel{
        1,
        [](const Referable& target, float* values) { values[0] = (static_cast<const Object&>(target).*Get)()[Axis]; },
        [](Referable& target, const float* values) {
            // The whole vector is read again at each write and one axis replaced, so LocalX and
            // LocalY can run on the same object without undoing each other.
            glm::vec3 now = (static_cast<Object&>(target).*Get)();
            now[Axis] = values[0];
            (static_cast<Object&>(target).*Set)(now);
        },
    };
    return channel;
}

// The fourth number is filler; the three-value channels leave it alone.
glm::vec4 Wide(const glm::vec3& three)
{
    return glm::vec4(three, 0);
}

// Out from the start by the vector and back, swinging; 1 at its height, 0 at the end.
float PunchAt(float share, int swings, float elasticity)
{
    // The sine of a rounded pi is not quite 0, so the end is given exactly and a punch leaves its
    // object where it started.
    if (share >= 1) return 0;
    if (swings <= 0) return std::sin(share * std::numbers::pi_v<float>);
    // Each swing is half a wave, and the waves fade evenly. With 2 swings, share 0.25 gives 1 *
    // 0.75 = 0.75; share 0.75 gives -1 * 0.25, which elasticity 0.5 makes -0.125.
    float wave = std::sin(share * swings * std::numbers::pi_v<float>) * (1 - share);
    return wave < 0 ? wave * elasticity : wave;
}

template <class Read, class Write> Tween Around(Object& object, double seconds, Read read, Write write)
{
    // The start is read at the first step, not when the tween is built, so moves made in between
    // count. Through the Ref, a step does nothing once the object is gone.
    auto set = [object = Ref(object), read, write,
                start = std::optional<decltype(read(object))>()](float share) mutable {
        if (!object) return;
        if (!start) start = read(*object);
        write(*object, *start, share);
    };
    Tween tween = Tween::Value(0, 1, seconds, std::move(set));
    // Linear, because the punches, Shake and Jump shape the plain share themselves; Rotation and
    // Turn replace it with their own ease.
    tween.SetOwner(object).SetEase(Ease::Linear);
    return tween;
}
} // namespace

Tween Tween::Position(Object& object, const glm::vec3& to, double seconds)
{
    return To(object, ObjectChannel<&Object::Position, &Object::SetPosition>(), Wide(to), seconds);
}

Tween Tween::LocalPosition(Object& object, const glm::vec3& to, double seconds)
{
    return To(object, ObjectChannel<&Object::LocalPosition, &Object::SetLocalPosition>(), Wide(to), seconds);
}

Tween Tween::LocalX(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalPosition, &Object::SetLocalPosition, 0>(), glm::vec4(to), seconds);
}

Tween Tween::LocalY(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalPosition, &Object::SetLocalPosition, 1>(), glm::vec4(to), seconds);
}

Tween Tween::LocalZ(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalPosition, &Object::SetLocalPosition, 2>(), glm::vec4(to), seconds);
}

Tween Tween::Scale(Object& object, float to, double seconds)
{
    return Scale(object, glm::vec3(to), seconds);
}

Tween Tween::Scale(Object& object, const glm::vec3& to, double seconds)
{
    return To(object, ObjectChannel<&Object::LocalScale, &Object::SetLocalScale>(), Wide(to), seconds);
}

Tween Tween::ScaleX(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalScale, &Object::SetLocalScale, 0>(), glm::vec4(to), seconds);
}

Tween Tween::ScaleY(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalScale, &Object::SetLocalScale, 1>(), glm::vec4(to), seconds);
}

Tween Tween::ScaleZ(Object& object, float to, double seconds)
{
    return To(object, AxisChannel<&Object::LocalScale, &Object::SetLocalScale, 2>(), glm::vec4(to), seconds);
}

// Turns the local rotation, whereas Position goes by the world. Slerp takes the shorter way round:
// from 0 to 270 degrees around y it goes 90 degrees backwards.
Tween Tween::Rotation(Object& object, const glm::vec3& to, double seconds)
{
    glm::vec3 angle = glm::radians(to);
    // The rightmost factor acts first, so this turns around z, then x, then y, as LocalEuler does.
    glm::quat end = glm::angleAxis(angle.y, glm::vec3(0, 1, 0)) * glm::angleAxis(angle.x, glm::vec3(1, 0, 0)) *
                    glm::angleAxis(angle.z, glm::vec3(0, 0, 1));
    Tween tween = Around(
        object, seconds, [](Object& one) { return one.LocalRotation(); },
        [end](Object& one, const glm::quat& start, float share) {
            one.SetLocalRotation(glm::slerp(start, end, share));
        });
    return tween.SetEase(Ease::QuadOut);
}

Tween Tween::Turn(Object& object, const glm::vec3& degrees, double seconds)
{
    Tween tween = Around(
        object, seconds, [](Object& one) { return one.LocalEuler(); },
        [degrees](Object& one, const glm::vec3& start, float share) { one.SetLocalEuler(start + degrees * share); });
    return tween.SetEase(Ease::QuadOut);
}

Tween Tween::PunchPosition(Object& object, const glm::vec3& by, double seconds, int swings, float elasticity)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalPosition(); },
        [=](Object& one, const glm::vec3& start, float share) {
            one.SetLocalPosition(start + by * PunchAt(share, swings, elasticity));
        });
}

Tween Tween::PunchScale(Object& object, const glm::vec3& by, double seconds, int swings, float elasticity)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalScale(); },
        [=](Object& one, const glm::vec3& start, float share) {
            one.SetLocalScale(start + by * PunchAt(share, swings, elasticity));
        });
}

Tween Tween::PunchRotation(Object& object, const glm::vec3& by, double seconds, int swings, float elasticity)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalEuler(); },
        [=](Object& one, const glm::vec3& start, float share) {
            one.SetLocalEuler(start + by * PunchAt(share, swings, elasticity));
        });
}

Tween Tween::Shake(Object& object, const glm::vec3& strength, double seconds, int swings)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalPosition(); },
        [strength, swings, random = std::minstd_rand(unsigned(State::All().size() + 1)), last = -1, from = glm::vec3(0),
         to = glm::vec3(0)](Object& one, const glm::vec3& start, float share) mutable {
            // The time is cut into stretches, at least one: with 10 swings, share 0.25 gives 2.5,
            // halfway through stretch 2.
            float at = share * float(std::max(swings, 1));
            if (int(at) != last) {
                last = int(at);
                // The old target becomes the new beginning, so the path does not jump between
                // stretches. Both are zero at first, so the shake leaves from the start.
                from = to;
                std::uniform_real_distribution<float> any(-1, 1);
                to = glm::vec3(any(random), any(random), any(random)) * strength * (1 - share);
            }
            // At share 1 a new stretch has just begun and mix would give the last target, so the
            // start itself is written.
            one.SetLocalPosition(share >= 1 ? start : start + glm::mix(from, to, at - float(last)));
        });
}

Tween Tween::Jump(Object& object, const glm::vec3& to, float height, double seconds)
{
    return Around(
        object, seconds, [](Object& one) { return one.LocalPosition(); },
        [=](Object& one, const glm::vec3& start, float share) {
            glm::vec3 place = glm::mix(start, to, share);
            // A parabola over the straight line, 0 at both ends: with height 2, share 0.25 adds 2
            // * 4 * 0.25 * 0.75 = 1.5 and share 0.5 adds the full 2.
            place.y += height * 4 * share * (1 - share);
            one.SetLocalPosition(place);
        });
}
