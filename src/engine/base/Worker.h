#pragma once
#include <atomic>
#include <functional>
#include <memory>

// One calculation on a thread of its own, at the highest priority that the system grants. Poll IsDone, never wait:
// what the work stored before is visible once it is true. The thread is joined at exit at the latest.
class Worker {
public:
    Worker() = default;
    explicit Worker(std::function<void()> work);

    // Also true when the work ended with an exception, which Check passes on.
    bool IsDone() const;
    void Check() const;

    // Waits for every calculation. Only for runs that nobody watches: they must not depend on how long one takes.
    static void FinishAll();

private:
    struct Job;
    std::shared_ptr<Job> _job;
};

// A short job on a small pool of threads; then runs on the main thread, in the arrivals phase.
void Background(std::function<void()> work, std::function<void()> then);
// Frees what is large on one of these threads: the system can take milliseconds to get so much memory back.
template <class T> void FreeInBackground(T&& large)
{
    Background([gone = std::make_shared<std::decay_t<T>>(std::move(large))] {}, [] {});
}

// Waits for all these jobs: only for scripted runs, whose pictures must not depend on how long one takes.
void FinishBackground();

// A job whose result is handed over as one.
template <class Work, class Then> void BackgroundResult(Work work, Then then)
{
    auto result = std::make_shared<decltype(work())>();
    Background([work = std::move(work), result] { *result = work(); },
               [then = std::move(then), result] { then(std::move(*result)); });
}
