#pragma once
#include "core/values/ListExtentions.h"
#include <algorithm>
#include <vector>

// Reading and comparing lists.
class ArrayUtil {
public:
    template <class T> static inline const std::vector<T> empty{};

    template <class List, class Item> static bool Contains(const List& list, const Item& item)
    {
        return std::ranges::find(list, item) != std::ranges::end(list);
    }

    template <class List>
    static typename List::value_type SafeGet(const List& list, int index, typename List::value_type otherwise = {})
    {
        return ListExtentions::SafeGet(list, index, otherwise);
    }

    // Place by place; lists of pointers differ when one points elsewhere, whatever stands there.
    template <class List> static bool IsDifferent(const List& a, const List& b) { return !std::ranges::equal(a, b); }

    // Other counts, or something in the first that the second has not. How often it is there doesn't matter.
    template <class List> static bool ContainsDifferent(const List& a, const List& b)
    {
        if (a.size() != b.size()) return true;
        return !std::ranges::all_of(a, [&](const auto& item) { return Contains(b, item); });
    }

    template <class T> static bool ContainsReference(const std::vector<T*>& list, const T* item)
    {
        return Contains(list, item);
    }
};
