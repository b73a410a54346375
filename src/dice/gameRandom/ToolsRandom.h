#pragma once
#include "engine/base/Random.h"

// Picks from lists through the engine's own random source, which everybody else advances too.
class ToolsRandom {
public:
    // An empty list gives the empty value.
    template <class List> static typename List::value_type Random(const List& list) { return ::Random::Element(list); }
};
