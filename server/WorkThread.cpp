/*
 * Runs posted work on one thread of its own. Post puts work into the common queue or into
 * somebody's own, Run wakes up and takes pieces through Next until both are empty or the moment is
 * over. The queues, the turns and the ending flag are touched only under the lock, while the work
 * itself runs without it and may therefore post more.
 */
#include "server/WorkThread.h"
#include "engine/base/Log.h"
#include <chrono>
#include <utility>

namespace {
constexpr auto longestTogether = std::chrono::milliseconds(20);

// An exception that left the thread would end the whole program, so it is logged here and the next
// piece goes on.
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

void WorkThread::Post(Work work, const std::string& whoseTurn)
{
    std::lock_guard lock(_lock);
    if (_isEnding) return;
    std::deque<Work>& theirs = _theirs[whoseTurn];
    // A name stands in the turns once, and only while its queue has work; Next relies on that when
    // it looks the name up.
    if (theirs.empty()) _turns.push_back(whoseTurn);
    theirs.push_back(std::move(work));
    _news.notify_one();
}

// Empty when nothing waits.
WorkThread::Work WorkThread::Next()
{
    std::lock_guard lock(_lock);
    if (_waiting.empty() && _turns.empty()) return {};
    if (!_waiting.empty()) {
        Work next = std::move(_waiting.front());
        _waiting.pop_front();
        return next;
    }
    // With a1 and a2 from one and b1 from another, the order is a1, b1, a2.
    const std::string whose = std::move(_turns.front());
    _turns.pop_front();
    auto theirs = _theirs.find(whose);
    Work next = std::move(theirs->second.front());
    theirs->second.pop_front();
    if (theirs->second.empty())
        _theirs.erase(theirs);
    else
        _turns.push_back(whose);
    return next;
}

void WorkThread::Finish()
{
    {
        std::lock_guard lock(_lock);
        _isEnding = true;
        _news.notify_one();
    }
    // A second call, such as the destructor's after an explicit one, finds nothing to join.
    if (_thread.joinable()) _thread.join();
}

void WorkThread::Run()
{
    while (true) {
        {
            std::unique_lock lock(_lock);
            _news.wait(lock, [this] { return _isEnding || !_waiting.empty() || !_turns.empty(); });
            // Ending alone isn't enough to leave: what still waits is done first.
            if (_waiting.empty() && _turns.empty()) return;
        }
        bool hasBegun = false;
        const Work some = [&] {
            const auto end = std::chrono::steady_clock::now() + longestTogether;
            hasBegun = true;
            while (Work next = Next()) {
                Contain(next);
                if (std::chrono::steady_clock::now() > end) return;
            }
        };
        if (_around)
            Contain([&] { _around(some); });
        else
            some();
        if (!hasBegun) Next(); // it can't be done now, and would be asked for without end
    }
}
