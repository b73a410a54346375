#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include <any>

// Tells when its object is destroyed.
class MonoTracker : public Component {
public:
    Event<MonoTracker&> OnDestroyed;
    std::any key; // of whoever made the object

    void Destroyed() override { OnDestroyed.Raise(*this); }
};
