#pragma once
#include "engine/base/Log.h"
#include <functional>
#include <ranges>

class ExtensionMethods {
public:
    // Calls the action with every item, in order. Without an action that is an error in the log.
    template <std::ranges::input_range Items>
    static void ForEach(Items&& items, const std::function<void(std::ranges::range_reference_t<Items>)>& action)
    {
        if (!action) return Log::Error("Null reference: an action for each item");
        for (auto&& item : items) action(item);
    }
};
