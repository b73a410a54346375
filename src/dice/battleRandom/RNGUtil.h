#pragma once
#include "dice/battleRandom/IRNG.h"
#include <memory>

namespace Qel::Dice::RNG {

// The generator that battles use unless told otherwise, and single draws from one.
class RNGUtil {
public:
    static std::unique_ptr<IRNG> Default(); // PCG32 with a seed from the cryptographic source, or from the seed option

    static int GetDiceRoll(IRNG& rng) { return rng.NextInt(0, 6); } // 0 to 5

    // An empty list gives the default, without a draw.
    template <class List> static typename List::value_type GetElement(IRNG& rng, const List& list,
                                                                      typename List::value_type defaultValue = {})
    {
        return list.empty() ? defaultValue : list[rng.NextInt(0, int(list.size()))];
    }
};

} // namespace Qel::Dice::RNG
