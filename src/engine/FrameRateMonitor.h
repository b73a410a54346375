#pragma once
#include "engine/Component.h"

// Writes on its object's label how many frames a second are seen, how long the longest took and how much memory is used.
class FrameRateMonitor final : public Component {
public:
    void Step() override;

private:
    Fresh<int> _frames;
    Fresh<double> _time, _longest;
};
