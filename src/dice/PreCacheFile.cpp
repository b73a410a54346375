/*
 * Finds a packed file by name under the resource root and unpacks it into a buffer; a file that is
 * absent or cannot be loaded gives an empty optional.
 */
#include "dice/PreCacheFile.h"
#include "dice/util/CompressionUtil.h"
#include "engine/scene/Resources.h"
#include <filesystem>

namespace Qel::Dice {

std::optional<Utility::ByteBuffer> PreCacheFile::Read(std::string_view name)
{
    if (!std::filesystem::exists(Resources::Root() + "/" + std::string(name) + ".bytes")) return {}; // it is optional
    auto packed = Resources::Bytes(name);
    if (!packed) return {};
    return Utility::ByteBuffer(
        Utility::CompressionUtil::Decompress({reinterpret_cast<const uint8_t*>(packed->data()), packed->size()}));
}

} // namespace Qel::Dice
