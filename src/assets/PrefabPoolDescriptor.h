#pragma once
#include "engine/scene/Object.h"

enum class PrefabPoolType {
    Flexible = 0, // makes more copies when none is left
    Fixed = 1,    // gives none then
    FIFO = 2,     // takes back the one that was given out first
};

// Who of a copy hears that it is given out or taken back.
enum class EventExecution {
    None = 0,
    Self = 1,      // the components on its own object
    Hierarchy = 2, // those below, too
};

// What a pool keeps of one template.
struct PrefabPoolDescriptor {
    Ref<Object> prefab;
    PrefabPoolType type = PrefabPoolType::Flexible;
    int count = 1;    // copies at first
    int growSize = 1; // and each time when none is left
    bool errorIfExhausted = false;
    EventExecution eventExecution = EventExecution::None;
};
