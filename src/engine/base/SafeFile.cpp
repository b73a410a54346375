/*
 * Reads whole files, and replaces them by writing a second file beside them that then takes over
 * the name. Helpers turn failed system calls into exceptions for writing, while reading answers
 * with none. The lock at the end rests on an open descriptor and lasts as long as that does.
 */
#include "engine/base/SafeFile.h"
#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <sys/stat.h>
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
        // The system may take only part of the text; the rest goes in the next round.
        text.remove_prefix(std::size_t(written));
    }
}
} // namespace

std::optional<std::string> SafeFile::Read(const std::string& path)
{
    Descriptor file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    struct stat facts;
    if (file.number < 0 || fstat(file.number, &facts) != 0) return {};
    std::string text;
    std::size_t size = 0;
    while (true) { // what the system lists as empty, such as its own facts, may still have a text
        // One byte more than the file has: after 10000 bytes the next read still has room to
        // report the end, without growing the text.
        if (size == text.size()) text.resize(std::max(std::size_t(facts.st_size) + 1, size + 4096));
        ssize_t count = read(file.number, text.data() + size, text.size() - size);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return {};
        if (count == 0) break;
        size += std::size_t(count);
    }
    text.resize(size);
    return text;
}

void SafeFile::Write(const std::string& path, std::string_view text)
{
    const std::string next = path + "." + std::to_string(getpid()) + ".new"; // other games may write it too
    try {
        // A leftover with the same process number would make O_EXCL refuse the file.
        std::remove(next.c_str());
        Descriptor file{open(next.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600)};
        Check(file.number >= 0, next);
        WriteAll(file.number, text, next);
        // The text must be on disk before the name points to it, or a power cut could leave the
        // name with an incomplete file.
        Check(fsync(file.number) == 0, next);
        Check(std::rename(next.c_str(), path.c_str()) == 0, path);
    } catch (...) {
        std::remove(next.c_str());
        throw;
    }
    Descriptor folder{open(std::filesystem::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    // A failure here is ignored, as the new file is in place already.
    if (folder.number >= 0) fsync(folder.number); // so that the new name lasts, too
}

FileLock::FileLock(const std::string& path) : _file(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600))
{
    // Only a lock held elsewhere counts as taken, a file that can't be opened does not. A second
    // FileLock on the same path in this program finds it taken, too.
    _isTaken = _file >= 0 && flock(_file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FileLock::~FileLock()
{
    if (_file >= 0) close(_file);
}
