#pragma once
#include <optional>
#include <string>
#include <string_view>

// Files that are never found half written: the new text replaces the old one in one step, once the disk has it.
class SafeFile {
public:
    static std::optional<std::string> Read(const std::string& path);   // none when it can't be read
    static void Write(const std::string& path, std::string_view text); // for this user alone; throws std::system_error
};

// Keeps other programs from what a file stands for, as long as this lives. The system frees it when a program crashes.
class FileLock {
public:
    explicit FileLock(const std::string& path);
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;
    ~FileLock();
    bool IsTaken() const { return _isTaken; } // by another program

private:
    int _file;
    bool _isTaken;
};
