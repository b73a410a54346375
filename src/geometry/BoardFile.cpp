/*
 * Stores a board as a line with the length of its description, then the description, then the
 * geometry up to the end of the file. ReadLength checks that line for both readers, so either part
 * can be read alone.
 */
#include "geometry/BoardFile.h"
#include <charconv>
#include <fstream>
#include <iterator>
#include <stdexcept>

constexpr std::string_view firstWords = "board 1 ";

// Leaves the file at the beginning of the description and returns its length.
static size_t ReadLength(std::ifstream& file, const std::string& path)
{
    std::string line;
    size_t length = 0;
    if (!std::getline(file, line) || !line.starts_with(firstWords))
        throw std::runtime_error(path + " is no board file");
    const char* end = line.data() + line.size();
    const auto [stop, error] = std::from_chars(line.data() + firstWords.size(), end, length);
    // The digits must fill the rest of the line, as in "board 1 12". The limit of 64 MiB keeps a
    // damaged length from asking for huge memory.
    if (error != std::errc() || stop != end || length > 64 << 20) throw std::runtime_error(path + " is no board file");
    return length;
}

std::string BoardFile::ReadDescription(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    std::string text(ReadLength(file, path), '\0');
    if (!file.read(text.data(), std::streamsize(text.size()))) throw std::runtime_error(path + " is cut off");
    return text;
}

std::string BoardFile::ReadGeometry(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    const size_t length = ReadLength(file, path);
    if (!file.seekg(std::streamoff(length), std::ios::cur)) throw std::runtime_error(path + " is cut off");
    return {std::istreambuf_iterator<char>(file), {}};
}

void BoardFile::Write(const std::string& path, const std::string& description, const std::string& geometry)
{
    // Binary, since the length counts bytes and has to match those in the file.
    std::ofstream file(path, std::ios::binary);
    file << firstWords << description.size() << "\n" << description << geometry;
    // Failures to open or write stay in the stream, so this one check reports them too.
    if (!file.flush()) throw std::runtime_error("can't write " + path);
}
