/*
 * Checks how odds are turned into bytes and read back. ByteBuffer is tested first, then a full
 * trip in which both caches are written to compressed files and loaded again, and last a series of
 * damaged inputs with the exception each must raise. The caches and the resource folder are shared
 * state: the tests clear the caches before filling them, and the trip puts the folder back at its
 * end.
 */
#include "dice/BattleCache.h"
#include "dice/RoundCache.h"
#include "dice/util/CompressionUtil.h"
#include "engine/scene/Resources.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <unistd.h>

using namespace Qel::Dice;
using namespace Qel::Dice::Utility;
using testing::DoubleEq;
using testing::ElementsAre;
using testing::Pointwise;

namespace {
// The buffer gets exactly length bytes and is set back to its start after writing, so the caller
// can read at once.
template <class Write> ByteBuffer Written(int length, Write write)
{
    ByteBuffer buffer(length);
    write(buffer);
    buffer.Reset();
    return buffer;
}
} // namespace

TEST(PreCache, NumbersAreLittleEndian)
{
    auto buffer = Written(8, [](ByteBuffer& buffer) {
        buffer.WriteInt(-2);
        buffer.WriteFloat(1);
    });
    // -2 is 0xfffffffe with its lowest byte first, and 1 as a float is 0x3f800000.
    EXPECT_THAT(buffer.Bytes(), ElementsAre(0xfe, 0xff, 0xff, 0xff, 0, 0, 0x80, 0x3f));
    // Reads both numbers as one, so the float, written second, ends up in the upper half.
    EXPECT_EQ(buffer.ReadUlong(), 0x3f800000fffffffe);
    EXPECT_TRUE(buffer.IsComplete());
    EXPECT_THROW(buffer.ReadBool(), std::out_of_range);
    buffer.Reset();
    EXPECT_TRUE(buffer.ReadBool()) << "any byte but 0";
    // No array, an empty one and a filled one must each come back as what they were.
    for (const DoubleArray& array : {DoubleArray(), DoubleArray(std::vector<double>()), DoubleArray({1, 2.5})}) {
        auto copy =
            Written(ByteBuffer::GetByteLength(array), [&](ByteBuffer& buffer) { buffer.WriteDoubleArray(array); });
        EXPECT_EQ(copy.ReadDoubleArray(), array);
        EXPECT_TRUE(copy.IsComplete());
    }
}

TEST(PreCache, OddsComeBackFromTheirFiles)
{
    ASSERT_TRUE(CompressionUtil::Validate());
    RoundCache::Clear();
    BattleCache::Clear();
    const RoundConfig capital(6, 3, 3, true);
    BattleCache::Get(RoundConfig::Default(), {8, 7, 0})->Calculate();
    BattleCache::Get(capital, {3, 3, 0})->Calculate();
    BattleCache::Get(capital, {9, 9, 0}); // not calculated
    // Copies of what the caches hold now, because loading replaces the content and the comparison
    // needs the old odds.
    auto rounds = RoundCache::Cache();
    auto battles = BattleCache::Cache();
    // 13 bytes for the settings, 1 to say that there is an array, 4 for its length and 3 * 8 for
    // the odds.
    EXPECT_EQ(RoundCache::Get(RoundConfig::Default())->GetByteLength(), 42);

    // The process number keeps test runs at the same time out of each other's folder.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("dice-odds-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    const std::string root = Resources::Root();
    Resources::SetRoot(folder);
    for (auto [name, buffer] : {std::pair(RoundCache::PreCachePath, RoundCache::GetPreCache()),
                                {BattleCache::PreCachePath, BattleCache::GetPreCache()}}) {
        auto packed = CompressionUtil::Compress(buffer.Bytes());
        std::ofstream(folder / (std::string(name) + ".bytes"), std::ios::binary)
            .write(reinterpret_cast<const char*>(packed.data()), std::streamsize(packed.size()));
    }
    RoundCache::LoadPreCache();
    BattleCache::LoadPreCache();
    // Removed before the first ASSERT, which could leave the test early and the folder behind.
    std::filesystem::remove_all(folder);

    ASSERT_EQ(RoundCache::Cache().size(), rounds.size());
    for (const auto& round : rounds) {
        // Get would also make a round that is missing, but that one wouldn't be ready.
        EXPECT_TRUE(RoundCache::Get(round->Config())->IsReady());
        EXPECT_THAT(RoundCache::Get(round->Config())->AttackLossChances(),
                    Pointwise(DoubleEq(), round->AttackLossChances()));
    }
    for (const auto& [round, group] : battles)
        for (const auto& battle : group) {
            auto loaded = BattleCache::Get(round, battle->BattleConfig());
            // The battle of 9 against 9 was stored without odds and must come back that way.
            EXPECT_EQ(loaded->IsReady(), battle->IsReady());
            EXPECT_THAT(loaded->DefendLossChances(), Pointwise(DoubleEq(), battle->DefendLossChances()));
        }

    // The root still points to the folder deleted above, so it may be restored only after this.
    RoundCache::LoadPreCache(); // without a file it's empty
    EXPECT_TRUE(RoundCache::Cache().empty());
    Resources::SetRoot(root);
}

TEST(PreCache, DamagedFilesAreRefused)
{
    auto setRounds = [](ByteBuffer buffer) { RoundCache::SetPreCache(buffer); };
    auto setBattles = [](ByteBuffer buffer) { BattleCache::SetPreCache(buffer); };
    // Builds one group of battles: 13 bytes of round settings, 4 for the number of battles, 12 for
    // one battle's units and twice 5 for an array's flag and length. The two counts can be set to
    // claim what the bytes don't contain.
    auto group = [](int count, int arrayCount) {
        return Written(13 + 4 + 12 + 2 * 5, [=](ByteBuffer& buffer) {
            RoundConfig::Default().WriteBytes(buffer);
            buffer.WriteInt(count);
            BattleConfig(1, 1, 0).WriteBytes(buffer);
            for (int i = 0; i < 2; ++i) {
                buffer.WriteBool(true);
                buffer.WriteInt(arrayCount);
            }
        });
    };
    EXPECT_NO_THROW(setBattles(group(1, 0)));
    EXPECT_THROW(setBattles(group(-1, 0)), std::out_of_range);
    EXPECT_THROW(setBattles(group(2'000'000'000, 0)), std::out_of_range);
    EXPECT_THROW(setBattles(group(1, -1)), std::out_of_range);
    EXPECT_THROW(setBattles(group(1, 2'000'000'000)), std::out_of_range);
    // One byte less than the settings of a round take.
    EXPECT_THROW(setRounds(ByteBuffer(12)), std::out_of_range);
    // The length is right here, 13 bytes and then 1 + 4 + 8 for one number. What is wrong is the
    // number of odds, as 0, 1 or 2 units can be lost.
    EXPECT_THROW(setRounds(Written(13 + 13,
                                   [](ByteBuffer& buffer) {
                                       RoundConfig::Default().WriteBytes(buffer);
                                       buffer.WriteDoubleArray(DoubleArray({1}));
                                   })),
                 std::invalid_argument)
        << "three odds are needed";
    // With the largest int as dice count, one more than that no longer fits an int, and the input
    // must still be refused in the usual way.
    EXPECT_THROW(setRounds(Written(13 + 13,
                                   [](ByteBuffer& buffer) {
                                       constexpr int most = std::numeric_limits<int>::max();
                                       RoundConfig(6, most, most, true).WriteBytes(buffer);
                                       buffer.WriteDoubleArray(DoubleArray({1}));
                                   })),
                 std::invalid_argument);

    auto twice = group(1, 0).Bytes();
    twice.insert(twice.end(), twice.begin(), twice.begin() + long(twice.size()));
    // The second group repeats the round of the first, which has been stored by then.
    EXPECT_THROW(setBattles(ByteBuffer(twice)), std::invalid_argument);
    EXPECT_EQ(BattleCache::Cache().size(), 1u) << "complete groups stay";
    // The stored battle has empty odds and must not be found by another test.
    BattleCache::Clear();

    auto packed = CompressionUtil::Compress(twice);
    packed.resize(packed.size() / 2);
    EXPECT_THROW(CompressionUtil::Decompress(packed), std::runtime_error);
}
