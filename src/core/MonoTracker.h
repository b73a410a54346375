#pragma once
#include "engine/Component.h"
#include "engine/Event.h"
#include <any>

// Tells when its object is destroyed.
class MonoTracker : public Component {
public:
    Event<MonoTracker&> OnDestroyed;
    std::any key; // of whoever made the object

    void Destroyed() override { OnDestroyed.Raise(*this); }
};
