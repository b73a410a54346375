#pragma once
#include <cstddef>
#include <functional>
#include <stdexcept>
#include <vector>

// What a Ref can refer to: it knows when it is gone. Belongs to the main thread.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) {} // a copy is somebody else
    Referable& operator=(const Referable&) { return *this; }
    virtual ~Referable() { Forget(); }

protected:
    // Every Ref to this reads as none from now on.
    void Forget();

private:
    friend class RefBase;
    friend class Tween;
    struct Life {
        Referable* who;
        int count;
    };
    mutable Life* _life = nullptr; // made for the first Ref
    bool _isGone = false;
    mutable bool _isTweened = false; // has ever been the target of a tween
};

// Using a Ref that is none.
class NoneError : public std::logic_error {
public:
    NoneError() : std::logic_error("something that is gone was used") {}
};

// While a subtree is copied, Refs into it are turned to the copy, and handles, tokens and claims start empty.
class Cloning {
public:
    static bool IsActive();
};

class RefBase {
public:
    explicit operator bool() const { return _life && _life->who; }

protected:
    RefBase() = default;
    RefBase(const Referable* who, void* target);
    RefBase(const RefBase& other);
    RefBase(RefBase&& other) noexcept;
    RefBase& operator=(const RefBase& other);
    RefBase& operator=(RefBase&& other) noexcept;
    ~RefBase() { Release(); }

    void* Target() const { return _life && _life->who ? _target : nullptr; }

    Referable::Life* _life = nullptr;
    void* _target = nullptr;

private:
    friend class CloneScope;
    void Release();
};

// Refers to an object, a component or anything Referable and reads as none as soon as that is destroyed.
template <class T> class Ref : public RefBase {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : RefBase(target, const_cast<std::remove_const_t<T>*>(target)) {}
    Ref(T& target) : Ref(&target) {}
    template <class U>
        requires(!std::is_same_v<T, U> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get()))
    {
    }

    T* Get() const { return static_cast<T*>(Target()); }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        T* target = Get();
        if (!target) throw NoneError();
        return *target;
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
    // As a key: the place in an ordered container stays when the target dies.
    friend bool operator<(const Ref& a, const Ref& b) { return std::less<>()(a._life, b._life); }
    std::size_t Hash() const { return std::hash<void*>()(_life); }
};

template <class T> struct std::hash<Ref<T>> {
    std::size_t operator()(const Ref<T>& ref) const { return ref.Hash(); }
};

// Run-time state that a copy of its component must not inherit: the copy starts with a fresh one.
template <class T> class Fresh {
public:
    Fresh() = default;
    Fresh(T value) : _value(std::move(value)) {}
    Fresh(const Fresh&) : _value() {}
    Fresh& operator=(const Fresh& other) { return _value = other._value, *this; }
    Fresh& operator=(T value) { return _value = std::move(value), *this; }
    operator T&() { return _value; }
    operator const T&() const { return _value; }
    T& operator*() { return _value; }
    const T& operator*() const { return _value; }
    T* operator->() { return &_value; }
    const T* operator->() const { return &_value; }

private:
    T _value{};
};
