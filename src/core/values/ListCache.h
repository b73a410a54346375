#pragma once
#include <vector>

// Lists that are used again instead of allocated: queries that run in every frame borrow one and give it back.
template <class T> class ListCache {
public:
    static constexpr std::size_t mostLists = 51;

    // An empty list with room for so many items.
    static std::vector<T> Get(int capacity)
    {
        auto place = listCache.begin();
        while (place != listCache.end() && place->capacity() < std::size_t(capacity)) ++place;
        if (place == listCache.end()) place = listCache.begin();
        std::vector<T> list;
        if (place != listCache.end()) {
            list = std::move(*place);
            listCache.erase(place);
        }
        list.reserve(std::size_t(capacity));
        return list;
    }

    // A copy of the source.
    static std::vector<T> Get(const std::vector<T>& source)
    {
        std::vector<T> list = Get(int(source.size()) + 4);
        list.assign(source.begin(), source.end());
        return list;
    }

    // Takes the list back; the caller's is empty afterwards.
    static void Release(std::vector<T>& list)
    {
        std::vector<T> taken = std::move(list);
        list = {};
        taken.clear();
        if (taken.capacity() > 0 && listCache.size() < mostLists) listCache.push_back(std::move(taken));
    }

    static std::size_t Count() { return listCache.size(); }

private:
    static inline std::vector<std::vector<T>> listCache;
};
