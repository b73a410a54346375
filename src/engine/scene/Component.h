#pragma once
#include "engine/base/Ref.h"
#include <stdexcept>
#include <type_traits>

class Component;
class LayoutNode;
class Object;

// What the layer knows of a component class: how to make and copy one, and which calls it wants.
struct ComponentKind {
    Component* (*make)();
    Component* (*copy)(const Component& original);
    bool steps, stepsLate, stepsAfterLate, hearsRect;
    bool standsOnCanvas; // its object needs a Rectangle

    template <class T> static const ComponentKind& Of();
};

// One ability of an object. A class overrides, publicly, what it needs; the rest costs nothing.
class Component : public Referable {
public:
    Component() = default;
    Component(const Component& original) : Referable(), _isEnabled(original._isEnabled) {}
    Component& operator=(const Component&) = delete;

    Object& Self() const { return *_self; }
    // Switched off, it isn't stepped, takes no input and isn't drawn.
    void SetEnabled(bool on);
    bool IsEnabled() const { return _isEnabled; }
    bool IsEnabledInTree() const;

    virtual void Read(const LayoutNode& settings) {} // the values written in the layout
    virtual void Created() {}                        // once, when first active in the tree
    virtual void Started() {}                        // once, before its first step of any kind
    virtual void Enabled() {}                        // at every activation
    virtual void Disabled() {}
    virtual void Destroyed() {} // once, only if Created ran
    virtual void Step() {}      // each frame while active in the tree and switched on
    virtual void LateStep() {}
    virtual void AfterLate() {}
    virtual void RectChanged() {} // in the layout phase after its rectangle got another size
    virtual void Paused(bool paused) {}
    virtual void Focused(bool focused) {}
    virtual void Quitting() {}

private:
    friend class Object;
    friend class Rectangle;
    friend class World;
    friend class RoutineHandle;
    friend class Tween;
    Object* _self = nullptr;
    const ComponentKind* _kind = nullptr;
    unsigned _number = 0; // counts all components, in order of creation
    bool _isEnabled = true;
    bool _isRunning = false; // active in the tree and switched on
    bool _isCreated = false, _isStarted = false;
    bool _isListed = false;      // in the lists of what is stepped
    bool _hostsRoutines = false; // has ever been a host
};

template <class T>
concept OnCanvas = requires { typename T::StandsOnCanvas; };

template <class T> const ComponentKind& ComponentKind::Of()
{
    using Call = void (Component::*)();
    static constexpr ComponentKind kind{
        []() -> Component* {
            if constexpr (std::is_default_constructible_v<T>) return new T();
            throw std::logic_error("this component can't be made from a layout");
        },
        [](const Component& original) -> Component* {
            if constexpr (std::is_copy_constructible_v<T>) return new T(static_cast<const T&>(original));
            throw std::logic_error("this component can't be cloned");
        },
        !std::is_same_v<decltype(&T::Step), Call>,
        !std::is_same_v<decltype(&T::LateStep), Call>,
        !std::is_same_v<decltype(&T::AfterLate), Call>,
        !std::is_same_v<decltype(&T::RectChanged), Call>,
        OnCanvas<T>,
    };
    return kind;
}
