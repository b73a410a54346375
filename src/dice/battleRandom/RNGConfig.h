#pragma once
#include "core/values/EnumUtil.h"
#include "dice/battleRandom/IRNG.h"
#include <memory>
#include <string>
#include <vector>

namespace Qel::Dice::RNG {

enum class RNGType { Crypto = 0, System = 1, Kivo = 2, KivoStateless = 3, MersenneTwister = 4, XorShift = 5, PCG = 6 };

enum class SeedMode {
    Auto = 0, // whatever the generator does without a seed
    None = 1,
    Int = 2,
    Ulong = 3,
    Ulong2 = 4,
    UInts = 5,
};

// Names a generator and its seed, and makes it on demand.
class RNGConfig {
public:
    explicit RNGConfig(RNGType type = RNGType::PCG, SeedMode seedMode = SeedMode::Auto)
        : _rngType(type), _seedMode(seedMode)
    {
    }
    static RNGConfig Default() { return RNGConfig(); } // what matches use

    // Each sets the mode that goes with its seed, whether the generator knows that mode or not.
    void SetSeed();
    void SetSeed(int intSeed);
    void SetSeed(uint64_t ulongSeed);
    void SetSeed(uint64_t ulongSeed1, uint64_t ulongSeed2);
    void SetSeed(std::vector<uint32_t> uintsSeed);
    void RandomizeSeeds(); // all of them; the mode stays

    // Whether the generator knows that mode; if not, an empty error gets a text.
    bool ValidateSeedMode(SeedMode value, std::string& error) const;
    bool IsValid() const;
    bool ShowUlong() const; // the 64-bit seeds count

    // A new generator, each time with a fresh automatic seed, or none when the mode or the type is refused.
    std::unique_ptr<IRNG> GetRNG() const;

    int IntSeed() const { return _intSeed; }
    uint64_t UlongSeed1() const { return _ulongSeed1; }
    uint64_t UlongSeed2() const { return _ulongSeed2; }
    const std::vector<uint32_t>& UintsSeed() const { return _uintsSeed; }

    bool operator==(const RNGConfig& other) const; // the list of seeds takes no part

private:
    RNGType _rngType;
    SeedMode _seedMode;
    int _intSeed = 0;
    uint64_t _ulongSeed1 = 0;
    uint64_t _ulongSeed2 = 0;
    std::vector<uint32_t> _uintsSeed;
};

} // namespace Qel::Dice::RNG

template <> inline constexpr auto EnumNames<Qel::Dice::RNG::RNGType> = NamesInOrder<Qel::Dice::RNG::RNGType>(
    {"Crypto", "System", "Kivo", "KivoStateless", "MersenneTwister", "XorShift", "PCG"});
template <> inline constexpr auto EnumNames<Qel::Dice::RNG::SeedMode> =
    NamesInOrder<Qel::Dice::RNG::SeedMode>({"Auto", "None", "Int", "Ulong", "Ulong2", "UInts"});
