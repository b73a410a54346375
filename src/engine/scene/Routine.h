#pragma once
#include "engine/scene/Component.h"
#include <coroutine>
#include <cstddef>
#include <exception>
#include <utility>

class RoutineRun;

// What a wait of a routine is: asked once a frame whether it is over, from the next frame on.
class RoutineWait {
public:
    virtual bool IsOver() = 0;
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> waiter) { Begin(waiter, false); }
    void await_resume() const {}

protected:
    ~RoutineWait() = default;
    void Begin(std::coroutine_handle<> waiter, bool untilEndOfFrame);
};

// Work that goes on over several frames: a coroutine that waits with co_await. It has not begun yet; a RoutineHandle
// starts it, or another routine that awaits it. Parameters are taken by value or as Ref: references die at the first
// wait. A lambda with captures is never a routine.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : _code(std::exchange(other._code, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept { return std::swap(_code, other._code), *this; }
    ~Routine();

    struct Awaiter;
    Awaiter operator co_await() &&;

private:
    friend class RoutineHandle;
    friend class RoutineRun;
    explicit Routine(Handle code) : _code(code) {}
    Handle _code;
};

struct Routine::promise_type {
    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle ended) noexcept;
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);

    RoutineRun* run = nullptr;
    std::coroutine_handle<> waiter; // the routine that awaits this one
    int begun = 0;                  // frame
    std::exception_ptr failure;
};

// Runs the awaited routine to its end; a failure in it goes to the one that waits.
struct Routine::Awaiter final : RoutineWait {
    explicit Awaiter(Routine awaited) : routine(std::move(awaited)) {}
    std::coroutine_handle<> await_suspend(Handle waiter);
    void await_resume() const;
    bool IsOver() override { return true; } // ended in the frame in which it began: goes on in the next one
    Routine routine;
};

// Refers to a running routine, never owns it; copies mean the same run, a cloned component's handle starts empty.
class RoutineHandle {
public:
    RoutineHandle() = default;
    RoutineHandle(const RoutineHandle& other);
    RoutineHandle(RoutineHandle&& other) noexcept : _run(std::exchange(other._run, nullptr)) {}
    RoutineHandle& operator=(RoutineHandle other) noexcept { return std::swap(_run, other._run), *this; }
    ~RoutineHandle();

    // Stops what it held, then runs the routine's code up to its first wait. The run ends with its host, also when
    // that goes inactive.
    void Start(Component& host, Routine routine);
    // From outside, the code never goes on; from inside, it runs on to its next wait and ends there.
    void Stop();
    bool IsRunning() const;
    explicit operator bool() const { return _run; } // it holds a run, ended or not
    void Clear() { *this = {}; }

    struct Awaiter;
    Awaiter operator co_await() const;

    static void StopAll(const Component& host);

private:
    RoutineRun* _run = nullptr;
};

struct RoutineHandle::Awaiter final : RoutineWait {
    explicit Awaiter(RoutineHandle awaited) : handle(std::move(awaited)) {}
    bool IsOver() override { return !handle.IsRunning(); }
    RoutineHandle handle;
};

// What a routine can wait for. None of these but EndOfFrame ends in the frame in which it began.
namespace Wait {
struct Frame final : RoutineWait {
    bool IsOver() override { return true; }
};

struct Seconds final : RoutineWait { // of game time
    explicit Seconds(double seconds);
    bool IsOver() override;
    double end;
};

struct RealSeconds final : RoutineWait { // never paused
    explicit RealSeconds(double seconds);
    bool IsOver() override;
    double end;
};

template <class Condition> struct Until final : RoutineWait {
    explicit Until(Condition holds) : holds(std::move(holds)) {}
    bool IsOver() override { return holds(); }
    Condition holds;
};

// After this frame was drawn; rectangles are final then.
struct EndOfFrame final : RoutineWait {
    bool IsOver() override { return true; }
    void await_suspend(std::coroutine_handle<> waiter) { Begin(waiter, true); }
};
} // namespace Wait
