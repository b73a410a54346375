/*
 * Fills bytes from the system's generator; unwanted zeros are drawn again one by one.
 */
#include "engine/base/SecureRandom.h"
#include <cstdlib>

void SecureRandom::Fill(std::span<uint8_t> bytes)
{
    arc4random_buf(bytes.data(), bytes.size());
}

void SecureRandom::FillWithoutZero(std::span<uint8_t> bytes)
{
    Fill(bytes);
    for (uint8_t& byte : bytes)
        while (byte == 0) Fill({&byte, 1});
}
