/*
 * Runs work off the main thread in two ways. A Worker gets a thread of its own, and its owner asks
 * for the result or the failure; Background queues short jobs for a few lasting threads and posts
 * what follows to the main thread. Two counters of unfinished work let the Finish functions sleep
 * until nothing is left.
 */
#include "engine/base/Worker.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include <condition_variable>
#include <deque>
#include <exception>
#include <mutex>
#include <pthread.h>
#include <sys/resource.h>
#include <thread>
#include <vector>

struct Worker::Job {
    // Set after failure is written; whoever sees it true may read failure without a lock.
    std::atomic<bool> isDone = false;
    std::exception_ptr failure;
};

namespace {
std::atomic<int> running = 0, inBackground = 0;

// Joined when the program ends.
class Threads {
public:
    void Start(std::function<void()> work)
    {
        std::lock_guard lock(_guard);
        // Clears out threads whose work is over, so the list doesn't grow with each start. Joining
        // those takes no time worth mentioning.
        std::erase_if(_threads, [](const Thread& one) { return one.isOver->load(); });
        auto isOver = std::make_shared<std::atomic<bool>>(false);
        _threads.push_back({isOver, std::jthread([work = std::move(work), isOver] {
                                work();
                                *isOver = true;
                            })});
    }

private:
    struct Thread {
        std::shared_ptr<std::atomic<bool>> isOver;
        std::jthread thread; // joined when it is destroyed
    };
    std::mutex _guard;
    std::vector<Thread> _threads;
};

Threads& Calculations()
{
    static Threads threads;
    return threads;
}

class Pool {
public:
    Pool()
    {
        for (int i = 0; i < 3; ++i) _threads.emplace_back([this] { Serve(); });
    }
    ~Pool()
    {
        {
            std::lock_guard lock(_guard);
            // Jobs that still wait are dropped; one that is running is finished before its thread
            // is joined.
            _isEnding = true;
        }
        _arrived.notify_all();
    }
    void Add(std::function<void()> job)
    {
        {
            std::lock_guard lock(_guard);
            _jobs.push_back(std::move(job));
        }
        _arrived.notify_one();
    }

private:
    void Serve()
    {
        for (;;) {
            std::function<void()> job;
            {
                std::unique_lock lock(_guard);
                _arrived.wait(lock, [this] { return _isEnding || !_jobs.empty(); });
                if (_isEnding) return;
                job = std::move(_jobs.front());
                _jobs.pop_front();
            }
            // Run without the lock, so that other threads can take and add jobs meanwhile.
            job();
        }
    }

    std::mutex _guard;
    std::condition_variable _arrived;
    std::deque<std::function<void()>> _jobs;
    bool _isEnding = false;
    std::vector<std::jthread> _threads; // last: joined before the rest goes
};
} // namespace

Worker::Worker(std::function<void()> work) : _job(std::make_shared<Job>())
{
    // Counted before the thread starts, so a FinishAll right after this already waits for it.
    ++running;
    Calculations().Start([work = std::move(work), job = _job] {
        setpriority(PRIO_PROCESS, 0, -20); // a refusal is no error
        try {
            work();
        } catch (...) {
            job->failure = std::current_exception();
        }
        // Before the count goes down: when FinishAll returns, IsDone is true for these workers.
        job->isDone.store(true, std::memory_order_release);
        --running;
        running.notify_all();
    });
}

void Worker::FinishAll()
{
    while (int count = running) running.wait(count);
}

bool Worker::IsDone() const
{
    // A Worker that was given no work counts as done.
    return !_job || _job->isDone.load(std::memory_order_acquire);
}

void Worker::Check() const
{
    // Throws on the thread that asks, and again at each further call, since the failure is kept.
    if (_job && IsDone() && _job->failure) std::rethrow_exception(_job->failure);
}

void Background(std::function<void()> work, std::function<void()> then)
{
    static Pool pool;
    // Notes the number of resets when the job is ordered. If it has changed by the time the job's
    // end reaches the main thread, what should follow is dropped.
    auto arrive = [then = std::move(then), begun = MainThread::Resets()] {
        if (begun == MainThread::Resets()) then();
    };
    ++inBackground;
    pool.Add([work = std::move(work), arrive = std::move(arrive)]() mutable {
        try {
            // A failure is only logged; what follows is posted all the same.
            work();
        } catch (const std::exception& failure) {
            Log::Error(std::string("Background job failed: ") + failure.what());
        } catch (...) {
            Log::Error("Background job failed");
        }
        // Posted before the count goes down, so after FinishBackground every follow-up is in the
        // main thread's hands, though it may not have run yet.
        MainThread::Post(std::move(arrive));
        --inBackground;
        inBackground.notify_all();
    });
}

void FinishBackground()
{
    while (int count = inBackground) inBackground.wait(count);
}
