#pragma once
#include <cstdint>
#include <functional>

// Brings calls from other threads to the main thread.
class MainThread {
public:
    static bool IsHere();
    // From any thread: runs in the next arrivals phase, in the order posted. Its number can take it back until then.
    static uint64_t Post(std::function<void()> call);
    static void Withdraw(uint64_t number);
    // At once when already on the main thread, else posted.
    static void Run(std::function<void()> call);

private:
    friend class Loop;
    friend void Background(std::function<void()> work, std::function<void()> then);
    static unsigned Resets(); // what was begun before a reset must not arrive after it
    static void RunPosted();
    static void Reset();
};
