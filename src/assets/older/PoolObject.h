#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

class PoolObject;

// Whom a copy tells that it has come back.
class IPool {
public:
    virtual ~IPool() = default;
    virtual void PoolObjectReturned(PoolObject& poolObject) = 0;
};

// Switches a copy off while it waits in its pool, and back to how it was when it leaves.
class PoolObject final : public Component {
public:
    Event<> AwakeFromPoolEvent, ReturnToPoolEvent;
    IPool* myPool = nullptr; // outlives its copies
    bool inPool() const { return _inPool; }

    void AwakeFromPool();
    void ReturnToPool();
    void Created() override;

private:
    struct Part {
        Ref<Component> component;
        bool isEnabled;
    };
    std::vector<Part> _parts;        // all but this one, as they were
    std::vector<bool> _objectStates; // of the direct children: which were active
    bool _inPool = false, _initialized = false;
};

// A part of a copy that wants to know when it leaves its pool and when it is back.
class PoolBehaviour : public Component {
public:
    void SetPoolObject(PoolObject* poolObject);

protected:
    virtual void OnAwakeFromPool() {}
    virtual void OnReturnToPool() {}

private:
    EventToken _awake, _return;
};
