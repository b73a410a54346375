#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>

// Does one piece of work after the other, away from whoever asks for it. Ends when all that was asked for is done.
// Those who ask for much take turns with the others.
class WorkThread {
public:
    using Work = std::function<void()>;
    // What waits is done together, for a moment, inside "around" when there is one: it calls what it is given.
    explicit WorkThread(std::function<void(const Work&)> around = {});
    ~WorkThread();
    void Post(Work work);                               // before all that is somebody's
    void Post(Work work, const std::string& whoseTurn); // after what they asked for before
    void Finish();                                      // and take no more

private:
    void Run();
    Work Next();

    std::function<void(const Work&)> _around;
    std::mutex _lock;
    std::condition_variable _news;
    std::deque<Work> _waiting;
    std::unordered_map<std::string, std::deque<Work>> _theirs;
    std::deque<std::string> _turns; // of those who have something there
    bool _isEnding = false;
    std::thread _thread;
};
