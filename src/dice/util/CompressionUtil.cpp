/*
 * Packs and unpacks whole blocks of memory with zlib. Compress does it in one call with a buffer
 * that is large enough from the start, while Decompress, which can't know the final size, collects
 * the output piece by piece.
 */
#include "dice/util/CompressionUtil.h"
#include <algorithm>
#include <array>
#include <stdexcept>
#include <zlib.h>

namespace Qel::Dice::Utility {

namespace {
// Negative window bits make zlib leave out its header and checksum. Both directions have to use
// the same setting.
constexpr int noHeader = -MAX_WBITS;

constexpr std::array<uint8_t, 32> uncompressed = {0x5a, 0x6f, 0x12, 0x00, 0x76, 0xff, 0x81, 0x03, 0xe1, 0xe0, 0x25,
                                                  0x80, 0x5c, 0xd6, 0x3a, 0xf3, 0xea, 0xf1, 0xde, 0x7c, 0x01, 0x0a,
                                                  0x53, 0x7d, 0xf1, 0xfa, 0x24, 0x00, 0x9c, 0x5d, 0x33, 0x2f};
constexpr std::array<uint8_t, 35> compressed = {0x8b, 0xca, 0x17, 0x62, 0x28, 0xfb, 0xdf, 0xc8, 0xfc, 0xf0, 0x81, 0x6a,
                                                0x43, 0xcc, 0x35, 0xab, 0xcf, 0xaf, 0x3e, 0xde, 0xab, 0x61, 0xe4, 0x0a,
                                                0xae, 0xfd, 0xf8, 0x4b, 0x85, 0x61, 0x4e, 0xac, 0xb1, 0x3e, 0x00};
} // namespace

std::vector<uint8_t> CompressionUtil::Compress(std::span<const uint8_t> data)
{
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, noHeader, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("can't compress");
    // The bound covers the worst case for these settings, so a single call with Z_FINISH can
    // complete the stream.
    std::vector<uint8_t> packed(deflateBound(&stream, data.size()));
    // zlib only reads the input, though its pointer isn't const.
    stream.next_in = const_cast<uint8_t*>(data.data());
    stream.avail_in = uInt(data.size());
    stream.next_out = packed.data();
    stream.avail_out = uInt(packed.size());
    int result = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    // Freed before the result is tested, so that a throw leaks nothing.
    deflateEnd(&stream);
    if (result != Z_STREAM_END) throw std::runtime_error("can't compress");
    return packed;
}

std::vector<uint8_t> CompressionUtil::Decompress(std::span<const uint8_t> data)
{
    z_stream stream{};
    if (inflateInit2(&stream, noHeader) != Z_OK) throw std::runtime_error("can't decompress");
    stream.next_in = const_cast<uint8_t*>(data.data());
    stream.avail_in = uInt(data.size());
    std::vector<uint8_t> unpacked;
    std::array<uint8_t, 1 << 16> block;
    int result;
    // Each turn yields up to 65536 bytes: 100000 arrive as 65536 and 34464. Input that stops too
    // early ends the loop with an error code instead of Z_OK.
    do {
        stream.next_out = block.data();
        stream.avail_out = uInt(block.size());
        result = inflate(&stream, Z_NO_FLUSH);
        unpacked.insert(unpacked.end(), block.data(), stream.next_out);
    } while (result == Z_OK);
    inflateEnd(&stream);
    // Empty or cut-off input is refused here too; bytes after the end of the stream are ignored.
    if (result != Z_STREAM_END) throw std::runtime_error("the compressed data is damaged");
    return unpacked;
}

bool CompressionUtil::Validate()
{
    // The packed bytes must match exactly, so a zlib that compresses differently fails even if it
    // unpacks correctly.
    return std::ranges::equal(Compress(uncompressed), compressed) &&
           std::ranges::equal(Decompress(compressed), uncompressed);
}

} // namespace Qel::Dice::Utility
