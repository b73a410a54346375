#pragma once
#include "engine/scene/Component.h"

// Writes on its object's label how many frames a second are seen, the longest of them and the memory used.
class FrameRateMonitor final : public Component {
public:
    static double MemoryUsed(); // by the program, in MB
    void Step() override;

private:
    Fresh<int> _frames;
    Fresh<double> _time, _longest;
};
