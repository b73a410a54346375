#pragma once
#include <atomic>
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <new>

// Counts what the whole program allocates. For one source file of a benchmark.
inline std::atomic<long> allocations = 0;

void* operator new(std::size_t size)
{
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept
{
    std::free(memory);
}

// Measures a frame once it has settled, and tells how often it allocates.
void Run(benchmark::State& state, auto frame)
{
    for (int i = 0; i < 60; ++i) frame();
    long before = allocations;
    for (auto _ : state) frame();
    state.counters["allocations"] = benchmark::Counter(double(allocations - before) / double(state.iterations()));
}
