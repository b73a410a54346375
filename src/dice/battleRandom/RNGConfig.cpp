/*
 * Turns a choice of generator and seed mode into a generator. The SetSeed overloads store a seed
 * and switch the mode to match, Supports decides which modes a type takes, and GetRNG asks it
 * before it builds anything. Seeds of other modes stay stored, and the mode alone decides which of
 * them is read.
 */
#include "dice/battleRandom/RNGConfig.h"
#include "dice/battleRandom/CryptoRNG.h"
#include "dice/battleRandom/KivoRNG.h"
#include "dice/battleRandom/MersenneTwisterRNG.h"
#include "dice/battleRandom/PCGRNG.h"
#include "dice/battleRandom/RNGUtil.h"
#include "dice/battleRandom/StatelessKivoRNG.h"
#include "dice/battleRandom/SystemRNG.h"
#include "dice/battleRandom/XorShiftRNG.h"
#include "dice/util/ByteBuffer.h"
#include "engine/base/Seeds.h"
#include <fmt/format.h>

namespace Qel::Dice::RNG {

namespace {
// Auto passes for every type. A type outside the enum passes with any mode, and GetRNG then
// answers it with null.
bool Supports(RNGType type, SeedMode mode)
{
    if (mode == SeedMode::Auto) return true;
    switch (type) {
    case RNGType::Crypto:
    case RNGType::KivoStateless:
        return mode == SeedMode::None;
    case RNGType::System:
    case RNGType::Kivo:
        return mode == SeedMode::None || mode == SeedMode::Int;
    case RNGType::MersenneTwister:
        return mode == SeedMode::None || mode == SeedMode::Int || mode == SeedMode::UInts;
    case RNGType::XorShift:
        return mode == SeedMode::Ulong2;
    case RNGType::PCG:
        return mode == SeedMode::Ulong || mode == SeedMode::Ulong2;
    }
    return true;
}

// Only Int hands the seed on; None and Auto both end in the default constructor.
template <class Generator> std::unique_ptr<IRNG> Make(SeedMode mode, int intSeed)
{
    return mode == SeedMode::Int ? std::make_unique<Generator>(intSeed) : std::make_unique<Generator>();
}

std::unique_ptr<IRNG> SelfSeededXorShift()
{
    // Declared one after the other, so X gets the first seed and Y the second. As two arguments of
    // one call, their order would be open.
    uint64_t seedX = Seeds::Next(), seedY = Seeds::Next();
    return std::make_unique<XorShiftRNG>(seedX, seedY);
}
} // namespace

void RNGConfig::SetSeed()
{
    _seedMode = SeedMode::None;
}

void RNGConfig::SetSeed(int intSeed)
{
    _seedMode = SeedMode::Int;
    _intSeed = intSeed;
}

// The second 64-bit seed keeps its old value: Ulong mode does not read it, but operator== still
// compares it.
void RNGConfig::SetSeed(uint64_t ulongSeed)
{
    _seedMode = SeedMode::Ulong;
    _ulongSeed1 = ulongSeed;
}

void RNGConfig::SetSeed(uint64_t ulongSeed1, uint64_t ulongSeed2)
{
    _seedMode = SeedMode::Ulong2;
    _ulongSeed1 = ulongSeed1;
    _ulongSeed2 = ulongSeed2;
}

void RNGConfig::SetSeed(std::vector<uint32_t> uintsSeed)
{
    _seedMode = SeedMode::UInts;
    _uintsSeed = std::move(uintsSeed);
}

void RNGConfig::RandomizeSeeds()
{
    // Enough for the largest readings below, two 64-bit seeds or four 32-bit ones.
    std::vector<uint8_t> bytes(16);
    Seeds::Fill(bytes);
    Utility::ByteBuffer buffer(std::move(bytes)); // the same bytes for every kind of seed
    _intSeed = buffer.ReadInt();
    buffer.Reset();
    _ulongSeed1 = buffer.ReadUlong();
    _ulongSeed2 = buffer.ReadUlong();
    buffer.Reset();
    _uintsSeed.resize(4);
    for (uint32_t& seed : _uintsSeed) seed = buffer.ReadUint();
}

bool RNGConfig::ValidateSeedMode(SeedMode value, std::string& error) const
{
    if (Supports(_rngType, value)) return true;
    // A text that is already there stays, so with several checks on one string the first refusal
    // is the one reported.
    if (error.empty())
        error = fmt::format("Selected RNG does not support seed mode | RNG: {0} | Seed Mode: {1}",
                            EnumUtil::ToString(_rngType), EnumUtil::ToString(value));
    return false;
}

bool RNGConfig::IsValid() const
{
    return Supports(_rngType, _seedMode);
}

bool RNGConfig::ShowUlong() const
{
    return _seedMode == SeedMode::Ulong || _seedMode == SeedMode::Ulong2;
}

std::unique_ptr<IRNG> RNGConfig::GetRNG() const
{
    // Past this check few modes are left for each type. PCG, for example, comes with Auto, Ulong
    // or Ulong2, so what falls through both of its conditions below is Auto.
    if (!IsValid()) return nullptr;
    switch (_rngType) {
    case RNGType::Crypto:
        return std::make_unique<CryptoRNG>();
    case RNGType::System:
        return Make<SystemRNG>(_seedMode, _intSeed);
    case RNGType::Kivo:
        return Make<KivoRNG>(_seedMode, _intSeed);
    case RNGType::KivoStateless:
        return std::make_unique<StatelessKivoRNG>();
    case RNGType::MersenneTwister:
        if (_seedMode == SeedMode::UInts) return std::make_unique<MersenneTwisterRNG>(_uintsSeed);
        return Make<MersenneTwisterRNG>(_seedMode, _intSeed);
    case RNGType::XorShift:
        if (_seedMode == SeedMode::Ulong2) return std::make_unique<XorShiftRNG>(_ulongSeed1, _ulongSeed2);
        return SelfSeededXorShift();
    case RNGType::PCG:
        if (_seedMode == SeedMode::Ulong) return std::make_unique<PCGRNG>(_ulongSeed1);
        if (_seedMode == SeedMode::Ulong2) return std::make_unique<PCGRNG>(_ulongSeed1, _ulongSeed2);
        return RNGUtil::Default();
    }
    // Reached only by a type outside the enum, since each case above returns.
    return nullptr;
}

// Seeds count even where the mode ignores them, so two configurations that build the same kind of
// generator from the same seed can still differ.
bool RNGConfig::operator==(const RNGConfig& other) const
{
    return _rngType == other._rngType && _seedMode == other._seedMode && _intSeed == other._intSeed &&
           _ulongSeed1 == other._ulongSeed1 && _ulongSeed2 == other._ulongSeed2;
}

} // namespace Qel::Dice::RNG
