#pragma once
#include "engine/base/SeededRandom.h"
#include <functional>
#include <ranges>
#include <stdexcept>
#include <utility>

// Choosing from lists and shuffling them.
class ListExtentions {
public:
    // The item whose key is largest, or smallest; the first of equals. Of an empty list it is the empty value; an empty
    // sequence that can only be walked throws a std::logic_error.
    template <std::ranges::input_range Items, class Select, class Less = std::less<>>
    static std::ranges::range_value_t<Items> MaxBy(Items&& items, Select keyOf, Less less = {})
    {
        return Best(items, keyOf, [&](const auto& key, const auto& best) { return less(best, key); });
    }
    template <std::ranges::input_range Items, class Select, class Less = std::less<>>
    static std::ranges::range_value_t<Items> MinBy(Items&& items, Select keyOf, Less less = {})
    {
        return Best(items, keyOf, less);
    }

    template <class List>
    static typename List::value_type SafeGet(const List& list, int index, typename List::value_type otherwise = {})
    {
        return index < 0 || std::size_t(index) >= list.size() ? otherwise : list[std::size_t(index)];
    }

    // Seeded anew by the clock each time, or by --seed.
    template <class List> static void Shuffle(List& list) { ::Shuffle(list); }

    template <class List> static void Swap(List& list, int indexA, int indexB)
    {
        std::swap(list.at(std::size_t(indexA)), list.at(std::size_t(indexB)));
    }

private:
    static auto Best(auto& items, auto& keyOf, auto isBetter)
    {
        using Item = std::ranges::range_value_t<decltype(items)>;
        auto item = std::ranges::begin(items);
        if (item == std::ranges::end(items)) {
            if constexpr (std::ranges::random_access_range<decltype(items)>) return Item();
            throw std::logic_error("Sequence contains no elements");
        }
        Item best = *item;
        auto bestKey = std::invoke(keyOf, best);
        while (++item != std::ranges::end(items)) {
            auto key = std::invoke(keyOf, *item);
            if (!isBetter(key, bestKey)) continue;
            best = *item;
            bestKey = std::move(key);
        }
        return best;
    }
};
