#include "server/WorkThread.h"
#include "engine/base/Log.h"

namespace {
void Contain(const WorkThread::Work& work)
{
    try {
        work();
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
    }
}
} // namespace

WorkThread::WorkThread(std::function<void(const Work&)> around) : _around(std::move(around)), _thread([this] { Run(); })
{
}

WorkThread::~WorkThread()
{
    Finish();
}

void WorkThread::Post(Work work)
{
    std::lock_guard lock(_lock);
    if (_isEnding) return;
    _waiting.push_back(std::move(work));
    _news.notify_one();
}

void WorkThread::Finish()
{
    {
        std::lock_guard lock(_lock);
        _isEnding = true;
        _news.notify_one();
    }
    if (_thread.joinable()) _thread.join();
}

void WorkThread::Run()
{
    while (true) {
        std::deque<Work> together;
        {
            std::unique_lock lock(_lock);
            _news.wait(lock, [this] { return _isEnding || !_waiting.empty(); });
            if (_waiting.empty()) return;
            together.swap(_waiting);
        }
        Work all = [&] {
            for (Work& work : together) Contain(work);
        };
        if (_around)
            Contain([&] { _around(all); });
        else
            all();
    }
}
