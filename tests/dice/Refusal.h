#pragma once
#include <stdexcept>
#include <string>

// What the call throws says, or "none".
template <class Call> std::string Refusal(Call call)
{
    try {
        call();
    } catch (const std::exception& refusal) {
        return refusal.what();
    }
    return "none";
}
