#pragma once
#include "dice/util/ByteBuffer.h"
#include <string_view>

namespace Qel::Dice {

// Odds that were calculated beforehand and come with the program, compressed.
class PreCacheFile {
public:
    static std::optional<Utility::ByteBuffer> Read(std::string_view name); // none when the program has no such file
};

} // namespace Qel::Dice
