#pragma once
#include "dice/gameRandom/IRNG.h"

namespace Rizezed::Random {

// Makes numbers for generators that only draw bytes.
class ByteStreamRNG : public IRNG {
public:
    double NextDouble() final; // 1 is possible by rounding
    int NextInt() final;
    int NextInt(int max) final { return NextInt(0, max); } // a negative max gives negative numbers
    int NextInt(int min, int max) final;

private:
    template <class Number> Number Next();
};

} // namespace Rizezed::Random
