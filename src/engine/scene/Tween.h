#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Ease.h"
#include "engine/base/Ref.h"
#include <functional>
#include <glm/glm.hpp>
#include <utility>

class Component;
class Graphic;
class Group;
class Image;
class Object;
class Rectangle;

enum class Repeat { FromStart, BackAndForth };

// Up to four numbers of something that tweens can move: a position, a colour, a fill.
struct TweenChannel {
    int count;
    void (*get)(const Referable& target, float* values);
    void (*set)(Referable& target, const float* values);
};

// A motion over time; this is its handle, copies mean the same motion. Unscaled time and quad out unless told
// otherwise. It begins in the next tween phase, reads its start values after its delay, and ends with its target.
class Tween {
public:
    Tween() = default;
    Tween(const Tween& other);
    Tween(Tween&& other) noexcept : _state(std::exchange(other._state, nullptr)) {}
    Tween& operator=(Tween other) noexcept { return std::swap(_state, other._state), *this; }
    ~Tween();

    static Tween Value(float from, float to, double seconds, std::function<void(float)> set);
    static Tween To(Referable& target, const TweenChannel& channel, glm::vec4 to, double seconds);

    static Tween Position(Object& object, const glm::vec3& to, double seconds); // in the world
    static Tween LocalPosition(Object& object, const glm::vec3& to, double seconds);
    static Tween LocalX(Object& object, float to, double seconds);
    static Tween LocalY(Object& object, float to, double seconds);
    static Tween LocalZ(Object& object, float to, double seconds);
    static Tween Scale(Object& object, float to, double seconds);
    static Tween Scale(Object& object, const glm::vec3& to, double seconds);
    static Tween ScaleX(Object& object, float to, double seconds);
    static Tween ScaleY(Object& object, float to, double seconds);
    static Tween ScaleZ(Object& object, float to, double seconds);
    static Tween Rotation(Object& object, const glm::vec3& to, double seconds);  // local, the short way
    static Tween Turn(Object& object, const glm::vec3& degrees, double seconds); // adds all of them

    static Tween AnchoredPosition(Rectangle& rectangle, const glm::vec2& to, double seconds);
    static Tween AnchoredX(Rectangle& rectangle, float to, double seconds);
    static Tween AnchoredY(Rectangle& rectangle, float to, double seconds);
    static Tween Size(Rectangle& rectangle, const glm::vec2& to, double seconds);
    static Tween Width(Rectangle& rectangle, float to, double seconds);
    static Tween Height(Rectangle& rectangle, float to, double seconds);
    static Tween LowerOffset(Rectangle& rectangle, const glm::vec2& to, double seconds);
    static Tween UpperOffset(Rectangle& rectangle, const glm::vec2& to, double seconds);
    static Tween LowerAnchor(Rectangle& rectangle, const glm::vec2& to, double seconds);
    static Tween UpperAnchor(Rectangle& rectangle, const glm::vec2& to, double seconds);

    static Tween Alpha(Group& group, float to, double seconds);
    static Tween Alpha(Graphic& graphic, float to, double seconds); // images, shapes and labels
    static Tween Color(Graphic& graphic, const glm::vec4& to, double seconds);
    static Tween Fill(Image& image, float to, double seconds); // its filled share

    // Out and back; 0 swings is once, more swing around the start. Elasticity 0..1 is how far beyond it they go.
    static Tween PunchPosition(Object& object, const glm::vec3& by, double seconds, int swings = 10,
                               float elasticity = 1);
    static Tween PunchScale(Object& object, const glm::vec3& by, double seconds, int swings = 10, float elasticity = 1);
    static Tween PunchRotation(Object& object, const glm::vec3& by, double seconds, int swings = 10,
                               float elasticity = 1);
    static Tween Shake(Object& object, const glm::vec3& strength, double seconds, int swings = 10); // fades out
    static Tween Jump(Object& object, const glm::vec3& to, float height, double seconds);           // top at half time

    Tween& SetDelay(double seconds);
    Tween& SetEase(Ease ease, float amplitude = 1, float period = 0.3f);
    Tween& SetEase(const Curve& curve); // never clamped, and finished at the curve's own end
    Tween& SetLoops(int rounds, Repeat repeat = Repeat::FromStart); // -1 is endless
    Tween& SetOwner(Referable& owner);                              // for Value: ends with it
    Tween& OnGameTime();
    Tween& InWholeUnits();
    Tween& OnStart(std::function<void()> call);
    Tween& OnStep(std::function<void()> call);
    Tween& OnDone(std::function<void()> call);

    void Kill();     // stays where it is; OnDone never runs
    void Complete(); // goes to its end now, with OnDone
    void Pause();
    void Resume();
    void Restart();         // from its first start values, delay included
    bool IsActive() const;  // neither finished nor killed
    bool IsPlaying() const; // active and not paused
    explicit operator bool() const { return _state; }

    static void KillAll(const Referable& target);
    static void KillAll(const Object& object); // and everything on it
    static void CompleteAll(const Referable& target);
    static void CompleteAll(const Object& object);

    struct State;

protected:
    friend class Sequence;
    friend class TweenRunner;
    friend Tween Delay(double seconds, std::function<void()> call);
    explicit Tween(State* state);
    State* _state = nullptr;
};

// Tweens and calls in a row; its own clock, delay and handle count for all of them.
class Sequence : public Tween {
public:
    Sequence();
    Sequence& Append(Tween tween); // after everything so far
    Sequence& Join(Tween tween);   // beside the last appended
    Sequence& Insert(double at, Tween tween);
    Sequence& Gap(double seconds);
    Sequence& Call(std::function<void()> call);
    Sequence& CallAt(double at, std::function<void()> call);
};

// Calls later, in unscaled time; never in this frame, so 0 s means the next one, when the new layout is in place.
// With SetLoops it calls once a round. The first form outlives screens and matches, the second dies with its owner.
Tween Delay(double seconds, std::function<void()> call);
Tween Delay(Referable& owner, double seconds, std::function<void()> call);
