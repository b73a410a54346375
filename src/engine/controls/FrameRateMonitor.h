#pragma once
#include "engine/scene/Component.h"

// Writes on its object's label how many frames a second are seen, the longest of them and the memory used.
class FrameRateMonitor final : public Component {
public:
    void Step() override;

private:
    Fresh<int> _frames;
    Fresh<double> _time, _longest;
};
