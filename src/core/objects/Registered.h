#pragma once

// There is one of its kind, for all who speak to it. The class itself is the one that does nothing; a module further
// up, or a test, sets one that derives from it, which counts until another is set or it is gone.
template <class T> class Registered {
public:
    virtual ~Registered()
    {
        if (current == this) current = nullptr;
    }
    static T& Get()
    {
        static T silent;
        return current ? *static_cast<T*>(current) : silent;
    }
    static void Set(T* one) { current = one; } // none gives back the one that does nothing

private:
    static inline Registered* current = nullptr;
};
