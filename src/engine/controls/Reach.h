#pragma once
#include <functional>

class Selectable;

// Whether arrows and sticks may lead to a control now: not to what lies below an open dialog. Whoever shows dialogs
// tells it; until then they lead everywhere.
struct Reach {
    static inline std::function<bool(const Selectable&)> canReach;
};
