/*
 * Turns 32-bit words into bytes, lowest byte first: 0x04030201 gives 1, 2, 3, 4. Bytes left in a
 * word wait in _bytes for the next call. The four state words come from the seeder in two draws of
 * 8 bytes.
 */
#include "dice/gameRandom/XorShiftRNG.h"

namespace Rizezed::Random {

XorShiftRNG::XorShiftRNG(IRNG& seeder)
{
    for (int half = 0; half < 4; half += 2)
        seeder.NextBytes({reinterpret_cast<uint8_t*>(&_words[half]), 2 * sizeof(uint32_t)});
}

uint32_t XorShiftRNG::NextWord()
{
    auto& [x, y, z, w] = _words;
    uint32_t mixed = x ^ (x << 11);
    x = y;
    y = z;
    z = w;
    return w ^= (w >> 19) ^ mixed ^ (mixed >> 8);
}

void XorShiftRNG::NextBytes(std::span<uint8_t> data)
{
    for (uint8_t& byte : data) {
        if (_byteCount == 0) {
            _bytes = NextWord();
            _byteCount = 4;
        }
        byte = uint8_t(_bytes);
        _bytes >>= 8;
        --_byteCount;
    }
}

} // namespace Rizezed::Random
