#include "engine/controls/FrameRateMonitor.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Label.h"
#include <algorithm>
#include <fmt/format.h>
#include <fstream>
#include <unistd.h>

namespace {
constexpr double period = 0.5; // seconds
}

double FrameRateMonitor::MemoryUsed()
{
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

void FrameRateMonitor::Step()
{
    _frames = _frames + 1;
    _time = *_time + Clock::Delta();
    _longest = std::max(*_longest, Clock::Delta());
    if (*_time < period) return;
    if (Label* label = Self().Get<Label>())
        label->SetText(
            fmt::format("{:.0f} fps, longest {:.0f} ms, {:.0f} MB", *_frames / *_time, *_longest * 1000, MemoryUsed()));
    _frames = 0;
    _time = _longest = 0;
}
