#include "app/script/Hand.h"
#include "core/settings/Config.h"
#include "engine/base/CommandLine.h"
#include "engine/base/Worker.h"
#include "engine/scene/Loop.h"
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <poll.h>
#include <stdexcept>
#include <thread>
#include <unistd.h>

using Kind = Input::Report::Kind;

static constexpr double frameTime = 1.0 / 60;
static constexpr double longestStep = 0.1; // of its clocks, however fast they go and however slow the machine

Hand::Hand() : isLive(CommandLine::Has("--server") && !Config::ServerUrl().empty()) {}

// Battles end in the same frame on every machine, and so does loading.
void Hand::Frame(double length)
{
    Worker::FinishAll();
    FinishBackground();
    meter ? meter->Measure([length] { Loop::Step(length); }) : Loop::Step(length);
    if (afterFrame) afterFrame();
}

void Hand::Step()
{
    if (!isLive) return Frame(std::min(frameTime * std::max(_speed, 1.0), longestStep));
    // Fast clocks take longer steps rather than all of a processor: the other games and the server need theirs. Where
    // they fall behind they take some at once.
    constexpr int mostAtOnce = 5;
    const double step = std::clamp(frameTime * _speed, frameTime, longestStep);
    std::this_thread::sleep_for(std::chrono::duration<double>(step / _speed - _sinceStep.Seconds()));
    const double passed = _sinceStep.Seconds() * _speed;
    _sinceStep.Restart();
    const int steps = _speed > 1 ? std::clamp(int(std::ceil(passed / longestStep)), 1, mostAtOnce) : 1;
    for (int i = 0; i < steps; ++i) Frame(std::min(passed / steps, longestStep));
}

void Hand::Wait(double seconds)
{
    const double until = Clock::Unscaled() + seconds - Clock::tolerance;
    while (Clock::Unscaled() < until) Step();
}

void Hand::SetSpeed(double speed)
{
    _speed = std::max(speed, 0.1);
}

void Hand::Send(Input::Report report)
{
    Input::Send(std::move(report));
    do Frame(frameTime);
    while (!Input::IsQuiet());
}

void Hand::Click()
{
    Send({Kind::Button, {}, 0, true});
    Send({Kind::Button, {}, 0, false});
}

void Hand::Drag(glm::vec2 from, glm::vec2 by)
{
    constexpr int moves = 10;
    Point(from);
    Send({Kind::Button, {}, 0, true});
    for (int i = 1; i <= moves; ++i) Point(from + by * (float(i) / moves));
    Send({Kind::Button, {}, 0, false});
}

void Hand::Press(KeyCode key)
{
    Send({Kind::Key, {}, int(key), true});
    Send({Kind::Key, {}, int(key), false});
}

std::string Hand::Ask(const std::string& line)
{
    std::printf("%s\n", line.c_str());
    std::fflush(stdout);
    for (pollfd answer{STDIN_FILENO, POLLIN, 0}; poll(&answer, 1, 0) == 0;) Step();
    std::string answer;
    for (char next = 0; next != '\n'; answer += next)
        if (read(STDIN_FILENO, &next, 1) != 1) throw std::runtime_error("nobody answers");
    answer.pop_back();
    return answer;
}
