#pragma once
#include "engine/scene/Object.h"

// A development aid: keeps a hidden screen's object out of the tree and leaves a small placeholder where it stood.
class UIElementMatrix {
public:
    explicit UIElementMatrix(Object& target); // parks it at once
    bool IsActive() const { return _isActive; }
    void SetActive(bool active);

private:
    // The second takes the place of the first, which is parked.
    void Swap(Object& parked, Object& shown);

    bool _isActive = false;
    Ref<Object> _target, _inactiveContainer, _placeholder;
};
