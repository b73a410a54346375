/*
 * Serves draws from a block of bytes that another generator fills in one call. Take hands out the
 * next unread bytes and moves _index past them, after FillPool has started a new block if the rest
 * is too short.
 */
#include "dice/gameRandom/RandomPoolRNG.h"
#include "dice/gameRandom/CryptoRNG.h"
#include "dice/gameRandom/XorShiftRNG.h"
#include <algorithm>
#include <cstdlib>
#include <cstring>

namespace Rizezed::Random {

namespace {
// NextDouble takes 8 bytes at once, so a smaller pool couldn't serve it.
constexpr int smallestPool = 8;

std::unique_ptr<IRNG> SeededXorShift()
{
    CryptoRNG seeder;
    return std::make_unique<XorShiftRNG>(seeder);
}

template <class Number> Number Read(std::span<const uint8_t> bytes)
{
    Number number;
    std::memcpy(&number, bytes.data(), sizeof number);
    return number;
}
} // namespace

RandomPoolRNG::RandomPoolRNG(int poolSize) : RandomPoolRNG(SeededXorShift(), poolSize) {}

RandomPoolRNG::RandomPoolRNG(std::unique_ptr<IRNG> rng, int poolSize) : _rng(std::move(rng))
{
    if (!_rng) throw std::invalid_argument("rng");
    if (poolSize < smallestPool)
        throw std::invalid_argument("poolSize must be greater than " + std::to_string(smallestPool));
    _pool.resize(poolSize);
    FillPool();
}

void RandomPoolRNG::FillPool()
{
    _rng->NextBytes(_pool);
    _index = 0;
}

std::span<const uint8_t> RandomPoolRNG::Take(std::size_t count)
{
    // A rest that is too short is dropped: with a pool of 10 and _index at 8, a draw of 4 refills
    // and starts at 0.
    if (_index + count > _pool.size()) FillPool();
    auto taken = std::span(_pool).subspan(_index, count);
    _index += count;
    return taken;
}

double RandomPoolRNG::NextDouble()
{
    return double(Read<uint64_t>(Take(8))) * 0x1p-64;
}

int RandomPoolRNG::NextInt()
{
    // Widened first, since the lowest int32_t has no positive counterpart in 32 bits; its
    // 2147483648 is masked to 0.
    return int(std::abs(int64_t(Read<int32_t>(Take(4)))) & 0x7fffffff);
}

int RandomPoolRNG::NextInt(int min, int max)
{
    // Also keeps the remainder below from dividing by 0.
    if (min == max) return min;
    const auto range = int64_t(int32_t(uint32_t(max) - uint32_t(min)));
    return int(min + NextInt() % range);
}

void RandomPoolRNG::NextBytes(std::span<uint8_t> data)
{
    if (data.size() > _pool.size()) throw std::invalid_argument("data Length must be less than poolSize");
    std::ranges::copy(Take(data.size()), data.begin());
}

} // namespace Rizezed::Random
