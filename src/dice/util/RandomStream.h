#pragma once
#include "engine/base/Random.h"

namespace Qel::Dice::Utility {

// A sequence of its own from the engine's shared random source: nobody else's draws change it, and it changes nobody's.
class RandomStream {
public:
    RandomStream(); // seeded by the clock
    explicit RandomStream(int seed);

    template <class Draw> auto Run(Draw draw)
    {
        struct Turn { // the source is ours only for this call
            ::Random::State& own;
            ::Random::State others = ::Random::GetState();
            ~Turn()
            {
                own = ::Random::GetState();
                ::Random::SetState(others);
            }
        } turn{_state};
        ::Random::SetState(_state);
        return draw();
    }

private:
    ::Random::State _state{};
};

} // namespace Qel::Dice::Utility
