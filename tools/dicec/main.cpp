/*
 * Works out dice battles ahead of time and writes the filled caches of rounds and battles to a
 * folder, each as one compressed file. CalculateAll must come first, since Write takes what the
 * caches hold by then.
 */
#include "dice/BattleCache.h"
#include "dice/RoundCache.h"
#include "dice/Simulator.h"
#include "dice/util/CompressionUtil.h"
#include <cstdio>
#include <fstream>
#include <string>

using namespace Qel::Dice;

namespace {
// The battles of which a match draws the end at once, for every round that a board can ask for.
void CalculateAll()
{
    using enum DiceAugment;
    // Two kinds of attack, three of defence and zombies or none make 12 rounds, with two battles
    // each.
    for (DiceAugment attack : {None, IsZombie}) {
        for (DiceAugment defend : {None, OnCapital, OnCapital | IsBehindWall}) {
            for (DiceAugment zombie : {None, IsZombie}) {
                RoundConfig round = RoundConfig::Default().WithAugments(attack, defend | zombie);
                int units = Simulator::GetThresholdCount(round);
                BattleCache::Get(round, {units, units, 0})->Calculate();
                // The defender one unit short of the threshold as well as at it.
                BattleCache::Get(round, {units, units - 1, 0})->Calculate();
            }
        }
    }
}

void Write(const std::string& folder, std::string_view name, const Utility::ByteBuffer& buffer)
{
    auto packed = Utility::CompressionUtil::Compress(buffer.Bytes());
    std::ofstream file(folder + "/" + std::string(name) + ".bytes", std::ios::binary);
    // Throws at once if the file didn't open, as the stream has already failed by then.
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file.write(reinterpret_cast<const char*>(packed.data()), std::streamsize(packed.size()));
    // Closed by hand, because a failure to flush would go unnoticed in the destructor.
    file.close();
}
} // namespace

int main(int count, char** arguments)
{
    if (count != 2) {
        std::fputs("Usage: dicec FOLDER\n", stderr);
        return 2;
    }
    try {
        CalculateAll();
        Write(arguments[1], RoundCache::PreCachePath, RoundCache::GetPreCache());
        Write(arguments[1], BattleCache::PreCachePath, BattleCache::GetPreCache());
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "dicec: can't write to %s: %s\n", arguments[1], failure.what());
        return 1;
    }
}
