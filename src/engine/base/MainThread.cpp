#include "engine/base/MainThread.h"
#include "engine/base/Contain.h"
#include <mutex>
#include <thread>
#include <vector>

namespace {
const std::thread::id home = std::this_thread::get_id();
std::mutex waiting;
std::vector<std::function<void()>> posted;
unsigned resets = 0; // main thread
} // namespace

bool MainThread::IsHere()
{
    return std::this_thread::get_id() == home;
}

void MainThread::Post(std::function<void()> call)
{
    std::lock_guard lock(waiting);
    posted.push_back(std::move(call));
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
    static std::vector<std::function<void()>> now; // keeps its room from frame to frame
    {
        std::lock_guard lock(waiting);
        now.swap(posted);
    }
    for (auto& call : now) Contain("Arrival", nullptr, call);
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
