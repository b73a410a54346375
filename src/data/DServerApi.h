#pragma once
#include <span>
#include <string_view>

// A call to the backend: its keys, and what becomes of it without a network.
class DServerApi {
public:
    enum class eCacheOffline {
        Always = 0,  // kept and sent later
        Never = 1,   // fails
        Special = 2, // kept in place of earlier calls about looks
        Latest = 3,  // kept in place of earlier ones of its kind
    };
    using Texts = std::span<const std::string_view>;

    std::string_view id;
    Texts paramters;         // always sent, in this order
    Texts optionalParamters; // sent after them
    eCacheOffline cacheOffline;
};
