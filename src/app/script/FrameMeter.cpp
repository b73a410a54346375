/*
 * Takes the processor time that the calling thread spends in each frame, sums it and keeps the
 * worst. Measure has to run on the thread that does the frame's work. Nothing is reset, so a new
 * measurement needs a new object.
 */
#include "app/script/FrameMeter.h"
#include "engine/base/Clock.h"
#include <algorithm>
#include <ctime>
#include <fmt/format.h>
#include <fstream>
#include <unistd.h>

namespace {
double WorkDone() // by this thread, in seconds
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

double MemoryHeld() // in MB
{
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}
} // namespace

FrameMeter::FrameMeter() : _start(Clock::Unscaled()), _memoryBefore(MemoryHeld()) {}

void FrameMeter::Measure(const std::function<void()>& frame)
{
    const double before = WorkDone();
    frame();
    const double work = WorkDone() - before;
    ++_frames;
    _work += work;
    _slowest = std::max(_slowest, work);
    if (work < slow) return;
    // Counts each slow frame, but puts only the first five into words: 0.020 s of work, ended 1.5
    // s after construction, adds ", 20 ms at 1.50 s".
    if (++_slow <= mostTold) _told += fmt::format(", {:.0f} ms at {:.2f} s", work * 1000, Clock::Unscaled() - _start);
}

std::string FrameMeter::Report() const
{
    return fmt::format(
        "{} frames in {:.0f} s: {:.1f} ms on average, {:.0f} ms at most, {} slow{}; {:.0f} MB, before {:.0f} MB",
        _frames, Clock::Unscaled() - _start, _work / std::max(_frames, 1) * 1000, _slowest * 1000, _slow, _told,
        MemoryHeld(), _memoryBefore);
}
