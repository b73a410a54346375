#pragma once
#include "dice/gameRandom/RNG.h"

namespace Rizezed::Random {

// Gives a generator the way from its seeds straight to the drawing operations.
template <class Generator> class Creatable {
public:
    template <class... Seeds> static RNG CreateNew(Seeds&&... seeds)
    {
        return RNG(std::make_unique<Generator>(std::forward<Seeds>(seeds)...));
    }
};

} // namespace Rizezed::Random
