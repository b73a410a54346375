#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

// Does one piece of work after the other, away from whoever asks for it. Ends when all that was asked for is done.
class WorkThread {
public:
    using Work = std::function<void()>;
    // What waits is done together, inside "around" when there is one: it calls what it is given.
    explicit WorkThread(std::function<void(const Work&)> around = {});
    ~WorkThread();
    void Post(Work work);
    void Finish(); // and take no more

private:
    void Run();

    std::function<void(const Work&)> _around;
    std::mutex _lock;
    std::condition_variable _news;
    std::deque<Work> _waiting;
    bool _isEnding = false;
    std::thread _thread;
};
