#include "engine/base/SafeFile.h"
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <system_error>
#include <unistd.h>

namespace {
// Closes itself.
struct Descriptor {
    int number;
    ~Descriptor()
    {
        if (number >= 0) close(number);
    }
};

void Check(bool isWell, const std::string& path)
{
    if (!isWell) throw std::system_error(errno, std::generic_category(), path);
}

void WriteAll(int file, std::string_view text, const std::string& path)
{
    while (!text.empty()) {
        ssize_t written = write(file, text.data(), text.size());
        if (written < 0 && errno == EINTR) continue;
        Check(written >= 0, path);
        text.remove_prefix(std::size_t(written));
    }
}
} // namespace

std::optional<std::string> SafeFile::Read(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    std::string text(std::istreambuf_iterator<char>(file), {});
    return file.bad() ? std::nullopt : std::optional(std::move(text));
}

void SafeFile::Write(const std::string& path, std::string_view text)
{
    std::string next = path + ".new";
    try {
        std::remove(next.c_str());
        Descriptor file{open(next.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600)};
        Check(file.number >= 0, next);
        WriteAll(file.number, text, next);
        Check(fsync(file.number) == 0, next);
        Check(std::rename(next.c_str(), path.c_str()) == 0, path);
    } catch (...) {
        std::remove(next.c_str());
        throw;
    }
    Descriptor folder{open(std::filesystem::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    if (folder.number >= 0) fsync(folder.number); // so that the new name lasts, too
}
