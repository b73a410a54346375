/*
 * Checks the helpers for lists, a cache that lends out vectors and a queue shared by threads. The
 * list tests fix which element wins a tie, what empty or missing input gives and that shuffles can
 * be repeated. The cache and queue tests go on to their limits: a full cache, a full or empty
 * ring, and several producers at once.
 */
#include "core/values/ArrayUtil.h"
#include "core/values/ExtensionMethods.h"
#include "core/values/ListCache.h"
#include "core/values/ListExtentions.h"
#include "core/values/LocklessQueue.h"
#include "core/values/ObjectUtil.h"
#include "engine/base/Seeds.h"
#include <forward_list>
#include <gmock/gmock.h>
#include <numeric>
#include <thread>

using testing::ElementsAre;

TEST(ListExtentionsTest, TheFirstOfEqualsWins)
{
    using Item = std::pair<int, char>;
    auto key = &Item::first;
    std::vector<Item> items = {{3, 'a'}, {5, 'b'}, {5, 'c'}, {3, 'd'}};
    EXPECT_EQ(ListExtentions::MaxBy(items, key).second, 'b');
    EXPECT_EQ(ListExtentions::MinBy(items, key).second, 'a');
    // The reversed comparison turns the search round, so the first of the smallest keys wins.
    EXPECT_EQ(ListExtentions::MaxBy(items, key, std::greater<>()).second, 'a');
    items.clear();
    EXPECT_EQ(ListExtentions::MaxBy(items, key), Item());
    EXPECT_THROW(ListExtentions::MinBy(std::forward_list<Item>(), key), std::logic_error);
}

TEST(ListExtentionsTest, ShufflesRepeatWithTheSeed)
{
    auto shuffled = [] {
        std::vector<int> list(40);
        std::iota(list.begin(), list.end(), 0);
        ListExtentions::Shuffle(list);
        return list;
    };
    Seeds::Fix(7);
    auto first = shuffled(), second = shuffled();
    Seeds::Fix(7);
    EXPECT_EQ(shuffled(), first);
    // Without a new seed the second shuffle goes on in the same random sequence and so differs.
    EXPECT_NE(first, second);
    Seeds::Release();
    std::ranges::sort(first);
    EXPECT_EQ(first.back(), 39);
}

TEST(ArrayUtilTest, ReadsAndCompares)
{
    std::vector<int> list = {4, 5};
    EXPECT_EQ(ArrayUtil::SafeGet(list, 1, 9), 5);
    for (int index : {-1, 2}) EXPECT_EQ(ArrayUtil::SafeGet(list, index, 9), 9);
    std::string x = "x", y = "y";
    // Only length and membership count: both lists have three entries and the same values, though
    // in different numbers. The next line differs by length alone.
    EXPECT_FALSE(ArrayUtil::ContainsDifferent(std::vector{x, x, y}, std::vector{x, y, y}));
    EXPECT_TRUE(ArrayUtil::ContainsDifferent(std::vector{x}, std::vector{x, x}));
    EXPECT_TRUE(ArrayUtil::IsDifferent(std::vector{&x, &y}, std::vector{&y, &x}));
    EXPECT_TRUE(ArrayUtil::ContainsReference(std::vector{&x}, &x));
    EXPECT_TRUE(ArrayUtil::empty<int>.empty());

    auto loud = [](const std::string& text) { return text + "!"; };
    EXPECT_EQ(ObjectUtil::ToSafeString(&x, loud), "x!");
    // The converter must not run here, since it would read through the null pointer; its
    // exclamation mark is missing accordingly.
    EXPECT_EQ(ObjectUtil::ToSafeString(static_cast<std::string*>(nullptr), loud), "null");
    int sum = 0;
    ExtensionMethods::ForEach(list, [&](int one) { sum += one; });
    EXPECT_EQ(sum, 9);
}

TEST(ListCacheTest, BorrowsTheFirstListThatIsLargeEnough)
{
    // A type local to this test gives it a cache of its own, so the counts below start from
    // nothing.
    struct Own {};
    using Cache = ListCache<Own>;
    for (std::size_t capacity : {4, 16, 12}) {
        std::vector<Own> list;
        list.reserve(capacity);
        Cache::Release(list);
        EXPECT_EQ(list.capacity(), 0u);
    }
    auto fitting = Cache::Get(10);
    // The list of 16 was released before the tighter one of 12, and the first that fits is taken.
    EXPECT_EQ(fitting.capacity(), 16u);
    Cache::Release(fitting);
    EXPECT_EQ(Cache::Get(32).capacity(), 32u);
    // Three lists were cached; as none held 32, one of them was taken out and enlarged instead of
    // a new one being made.
    EXPECT_EQ(Cache::Count(), 2u);
    EXPECT_EQ(Cache::Get(std::vector<Own>(3)).size(), 3u);

    std::vector<std::vector<Own>> lists(60, std::vector<Own>(1));
    for (auto& list : lists) Cache::Release(list);
    // Lists released once 51 are held are not kept.
    EXPECT_EQ(Cache::Count(), 51u);
}

TEST(LocklessQueueTest, HoldsOneLessThanItsSize)
{
    LocklessQueue<int> queue(4);
    for (int round = 0; round < 3; ++round) {
        for (int i = 1; i <= 3; ++i) EXPECT_TRUE(queue.PEnqueue(i));
        // One slot stays free to tell a full ring from an empty one, so size 4 holds three items,
        // size 2 one and size 1 none.
        EXPECT_FALSE(queue.PEnqueue(4));
        EXPECT_EQ(queue.CDequeue(), 1);
        EXPECT_TRUE(queue.PEnqueue(5));
        // The last 0 is what an empty queue returns.
        for (int i : {2, 3, 5, 0}) EXPECT_EQ(queue.CDequeue(), i);
    }
    LocklessQueue<int> single(2), nothing(1);
    EXPECT_TRUE(single.PEnqueue(1) && !single.PEnqueue(2) && !nothing.PEnqueue(1));
}

TEST(LocklessQueueTest, LosesNothingBetweenThreads)
{
    constexpr int each = 3000, producers = 4;
    LocklessQueue<int> queue(8);
    std::vector<std::jthread> threads;
    for (int producer = 0; producer < producers; ++producer)
        threads.emplace_back([&queue, producer] {
            // Items start at 1 because 0 means empty. The ring is far smaller than the load, so
            // producers often find it full and must try again.
            for (int i = 1; i <= each; ++i)
                while (!queue.PEnqueue(producer * each + i)) std::this_thread::yield();
        });
    std::vector<int> last(producers);
    for (int taken = 0; taken < each * producers;) {
        int item = queue.CDequeue();
        if (item == 0) continue;
        int& before = last[std::size_t((item - 1) / each)];
        // Each producer's items must arrive in order. Item 6005 belongs to producer 6004 / 3000 =
        // 2 and is its fifth, so 6004 % 3000 = 4 must have come before.
        ASSERT_EQ((item - 1) % each, before);
        ++before;
        ++taken;
    }
}
