/*
 * Runs coroutines over many frames. RoutineHandle::Start makes a RoutineRun, lists it and runs its
 * code to the first wait; each wait notes in the run where to go on and what to ask, and ResumeAll
 * asks it and resumes the code. An awaited Routine shares the run of its waiter. Code that is on
 * the stack is not freed: Stop then only clears the flag, and Resume calls End after the code has
 * returned.
 */
#include "engine/scene/Routine.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "engine/scene/RoutineRun.h"
#include <algorithm>
#include <vector>

namespace {
std::vector<RoutineRun*>& Runs() // in the order started
{
    // Never freed, so handles destroyed while the program exits can still reach it.
    static auto& runs = *new std::vector<RoutineRun*>;
    return runs;
}

RoutineRun* current = nullptr; // whose code is being run

// Blocks of coroutine frames by size, kept for the next one.
constexpr std::size_t blockStep = 64, blockSizes = 64;
std::vector<void*>& FreeBlocks(std::size_t size)
{
    static auto* blocks = new std::vector<void*>[blockSizes];
    // Rounds up to whole steps: 100 bytes give (100 + 63) / 64 = 2, the list of 128-byte blocks.
    return blocks[(size + blockStep - 1) / blockStep];
}
} // namespace

void* Routine::promise_type::operator new(std::size_t size)
{
    // From 64 * 63 = 4032 bytes on, frames are not kept; 4031 still falls into list 63, the last.
    // The operator delete must draw the same line, or blocks would land in the wrong list.
    if (size >= blockStep * (blockSizes - 1)) return ::operator new(size);
    auto& blocks = FreeBlocks(size);
    if (blocks.empty()) return ::operator new((size + blockStep - 1) / blockStep * blockStep);
    void* block = blocks.back();
    blocks.pop_back();
    return block;
}

void Routine::promise_type::operator delete(void* memory, std::size_t size)
{
    if (size >= blockStep * (blockSizes - 1))
        ::operator delete(memory);
    else
        FreeBlocks(size).push_back(memory);
}

Routine::~Routine()
{
    if (_code) _code.destroy();
}

Routine::Awaiter Routine::operator co_await() &&
{
    return Awaiter(std::move(*this));
}

std::coroutine_handle<> Routine::Awaiter::await_suspend(Handle waiter)
{
    promise_type& promise = routine._code.promise();
    promise.run = waiter.promise().run;
    promise.waiter = waiter;
    promise.begun = Clock::Frame();
    promise.run->_wait = this;
    // Stopped from inside: the awaited code does not begin, and control returns to Resume, which
    // ends the run.
    if (!promise.run->_isRunning) return std::noop_coroutine();
    return routine._code;
}

void Routine::Awaiter::await_resume() const
{
    if (routine._code.promise().failure) std::rethrow_exception(routine._code.promise().failure);
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Handle ended) noexcept
{
    promise_type& promise = ended.promise();
    RoutineRun& run = *promise.run;
    // The outermost routine has ended, or the run was stopped; with _next empty, Resume calls End.
    if (!promise.waiter || !run._isRunning) {
        run._next = nullptr;
        return std::noop_coroutine();
    }
    // It began in an earlier frame, so its waiter goes on at once, within this frame.
    if (promise.begun != Clock::Frame()) return promise.waiter;
    // It never waited: its waiter goes on in the next frame, so that no loop can hang one.
    static Wait::Frame nextFrame;
    run._next = promise.waiter;
    run._wait = &nextFrame;
    run._waitingSince = Clock::Frame();
    run._waitsForEndOfFrame = false;
    return std::noop_coroutine();
}

void RoutineWait::Begin(std::coroutine_handle<> waiter, bool untilEndOfFrame)
{
    if (!current) throw std::logic_error("only a routine can wait");
    current->_next = waiter;
    current->_wait = this;
    current->_waitingSince = Clock::Frame();
    current->_waitsForEndOfFrame = untilEndOfFrame;
}

void RoutineRun::Resume()
{
    RoutineRun* outer = std::exchange(current, this);
    ++_onStack;
    // Emptied before the code runs; if it is still empty afterwards, no new wait was noted and the
    // run is over.
    std::exchange(_next, nullptr).resume();
    --_onStack;
    current = outer;
    if (_onStack == 0 && (!_isRunning || !_next)) End();
}

void RoutineRun::Stop()
{
    if (!_isRunning) return;
    _isRunning = false;
    if (_onStack == 0) End();
}

// Frees the code with its locals; the run itself stays while somebody holds its handle.
void RoutineRun::End()
{
    // Read before the code is freed, since the failure lives in its promise. A run that was
    // stopped reports none.
    std::exception_ptr failure = _isRunning ? _routine._code.promise().failure : nullptr;
    _isRunning = false;
    _next = nullptr;
    Component* host = _host.Get();
    {
        // Moved out first, because destroying the locals may run code that reaches this run again;
        // it then finds no routine left to free.
        Routine over = std::move(_routine);
    }
    if (failure) {
        try {
            std::rethrow_exception(failure);
        } catch (...) {
            ReportFailure("Routine", host ? &host->Self() : nullptr);
        }
    }
}

void RoutineRun::Release()
{
    // While the run is listed, the sweep in ResumeAll deletes it instead.
    if (--_handles == 0 && !_isListed) delete this;
}

void RoutineRun::ResumeAll(bool atEndOfFrame)
{
    auto& runs = Runs();
    std::size_t count = runs.size(); // who starts now joins the next frame
    for (std::size_t i = 0; i < count; ++i) {
        RoutineRun& run = *runs[i];
        if (!run._isRunning || run._onStack || !run._next || run._waitsForEndOfFrame != atEndOfFrame) continue;
        // A wait begun in this frame is first asked in the next; waits for the end of the frame
        // are exempt.
        if (!atEndOfFrame && run._waitingSince == Clock::Frame()) continue;
        bool isOver = false;
        if (!Contain("Wait", run._host ? &run._host->Self() : nullptr, [&] { isOver = run._wait->IsOver(); }))
            run.Stop();
        // Asking the wait runs game code, which may have stopped this very run.
        if (isOver && run._isRunning) run.Resume();
    }
    // Runs leave the list only here, after the loop, so the indices of loops over it stay valid.
    std::erase_if(runs, [](RoutineRun* run) {
        if (run->_isRunning || run->_onStack) return false;
        run->_isListed = false;
        if (run->_handles == 0) delete run;
        return true;
    });
}

void RoutineRun::StopEvery()
{
    // The size is read anew each time, as ending a run may start another. ResumeAll then serves to
    // sweep out the stopped ones.
    for (std::size_t i = 0; i < Runs().size(); ++i) Runs()[i]->Stop();
    ResumeAll(true);
}

RoutineHandle::RoutineHandle(const RoutineHandle& other) : _run(Cloning::IsActive() ? nullptr : other._run)
{
    if (_run) ++_run->_handles;
}

RoutineHandle::~RoutineHandle()
{
    if (_run) _run->Release();
}

void RoutineHandle::Start(Component& host, Routine routine)
{
    Stop();
    Clear();
    if (!host.IsEnabledInTree()) {
        Log::Warning("A routine was started on something inactive", &host.Self());
        return;
    }
    host._hostsRoutines = true;
    auto* run = new RoutineRun(host, std::move(routine));
    Runs().push_back(run);
    run->_handles = 2; // this handle, and this call: the code may clear the handle or destroy its owner
    _run = run;
    // Must be set before the first Resume, since awaiting and ending both go through the promise's
    // run.
    run->_routine._code.promise().run = run;
    run->_next = run->_routine._code;
    run->Resume();
    run->Release();
}

void RoutineHandle::Stop()
{
    if (!_run) return;
    RoutineRun* run = _run; // ending the code may destroy this handle
    ++run->_handles;
    run->Stop();
    run->Release();
}

bool RoutineHandle::IsRunning() const
{
    return _run && _run->_isRunning;
}

RoutineHandle::Awaiter RoutineHandle::operator co_await() const
{
    return Awaiter(*this);
}

void RoutineHandle::StopAll(const Component& host)
{
    for (std::size_t i = 0; i < Runs().size(); ++i)
        if (Runs()[i]->_host == &host) Runs()[i]->Stop();
}

Wait::Seconds::Seconds(double seconds) : end(Clock::GameNow() + seconds) {}

bool Wait::Seconds::IsOver()
{
    // The tolerance keeps a tiny rounding shortfall from costing another frame.
    return Clock::Game() >= end - Clock::tolerance;
}

Wait::RealSeconds::RealSeconds(double seconds) : end(Clock::UnscaledNow() + seconds) {}

bool Wait::RealSeconds::IsOver()
{
    return Clock::Unscaled() >= end - Clock::tolerance;
}
