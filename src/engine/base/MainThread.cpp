#include "engine/base/MainThread.h"
#include "engine/base/Contain.h"
#include <mutex>
#include <thread>
#include <vector>

namespace {
const std::thread::id home = std::this_thread::get_id();
std::mutex waiting;
struct Call {
    uint64_t number;
    std::function<void()> run;
};
std::vector<Call> posted;
unsigned resets = 0; // main thread
} // namespace

bool MainThread::IsHere()
{
    return std::this_thread::get_id() == home;
}

uint64_t MainThread::Post(std::function<void()> call)
{
    static uint64_t last = 0;
    std::lock_guard lock(waiting);
    posted.push_back({++last, std::move(call)});
    return last;
}

void MainThread::Withdraw(uint64_t number)
{
    std::lock_guard lock(waiting);
    std::erase_if(posted, [number](const Call& call) { return call.number == number; });
}

void MainThread::Run(std::function<void()> call)
{
    if (IsHere())
        call();
    else
        Post(std::move(call));
}

void MainThread::RunPosted()
{
    static std::vector<Call> now; // keeps its room from frame to frame
    {
        std::lock_guard lock(waiting);
        now.swap(posted);
    }
    for (const Call& call : now) Contain("Arrival", nullptr, call.run);
    now.clear();
}

void MainThread::Reset()
{
    ++resets;
    std::lock_guard lock(waiting);
    posted.clear();
}

unsigned MainThread::Resets()
{
    return resets;
}
