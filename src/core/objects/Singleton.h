#pragma once
#include "engine/scene/Object.h"

// A component that exists once and makes itself at the first question. Once it has gone, no other comes in this run.
//   class Music : public Singleton<Music> { … };
template <class T> class Singleton : public Component {
public:
    static T* Instance()
    {
        if (!_made) {
            Object& object = Object::New("T");
            object.KeepAcrossLoads();
            _instance = object.Add<T>();
            _made = _instance.Get();
        }
        return _isDestroyed ? nullptr : _instance.Get();
    }
    static bool IsAvailable() { return !_isDestroyed; }
    static void Init() // as in a new run
    {
        _instance = nullptr;
        _made = nullptr;
        _isDestroyed = false;
    }

    void Dispose() { _isDestroyed |= _made == this; }
    void Quitting() override { Dispose(); }
    void Destroyed() override { Dispose(); }

private:
    static inline Ref<T> _instance;
    static inline const Component* _made = nullptr; // tells the instance from others of its class, also once it is gone
    static inline bool _isDestroyed = false;
};
