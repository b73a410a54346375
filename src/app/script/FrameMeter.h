#pragma once
#include <functional>
#include <string>

// Measures frames: the main thread's own work in each, which neither waits nor what else the machine does change, and
// the memory that the program holds.
class FrameMeter {
public:
    static constexpr double slow = 0.016; // seconds; from here on a frame comes late

    FrameMeter();
    void Measure(const std::function<void()>& frame);
    std::string Report() const; // in one line

private:
    static constexpr int mostTold = 5;
    int _frames = 0, _slow = 0;
    double _work = 0, _slowest = 0, _start;
    double _memoryBefore;
    std::string _told; // when the first slow ones were
};
