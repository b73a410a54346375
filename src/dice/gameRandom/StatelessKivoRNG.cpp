/*
 * Builds each byte from eight draws of NextDouble, lowest bit first; 0.5 and above set the bit.
 */
#include "dice/gameRandom/StatelessKivoRNG.h"

namespace Rizezed::Random {

void StatelessKivoRNG::NextBytes(std::span<uint8_t> data)
{
    for (uint8_t& byte : data) {
        byte = 0;
        for (int bit = 0; bit < 8; ++bit) byte |= uint8_t((NextDouble() >= 0.5) << bit);
    }
}

} // namespace Rizezed::Random
