/*
 * Gives a test a folder under the system's temporary one, fills it with files and runs a built
 * tool on them through the shell. Write returns the full path to hand to Run, and Run takes the
 * folder out of the answer again, so expected messages hold relative paths.
 */
#pragma once
#include "Folders.h"
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <string>
#include <unistd.h>

// Runs one of the build's tools on files of the test's own.
class ToolTest : public testing::Test {
protected:
    // The process id keeps tests that run side by side apart.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("tool-test-" + std::to_string(getpid()));

    void SetUp() override { std::filesystem::create_directories(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    std::string Write(const std::filesystem::path& file, const std::string& text) const // returns its path
    {
        std::filesystem::create_directories((folder / file).parent_path());
        // The stream closes at the end of this statement, before a tool reads the file.
        std::ofstream(folder / file) << text;
        return folder / file;
    }

    // What the tool says, without the folder.
    std::string Run(const std::string& tool, const auto&... arguments) const
    {
        std::string command = BuildFolder() + "/tools/" + tool + "/" + tool;
        // The shell splits the command at spaces, so arguments must have none.
        for (const std::string& argument : {std::string(arguments)...}) command += " " + argument;
        FILE* output = popen((command + " 2>&1").c_str(), "r");
        std::string said;
        // An int, so that EOF differs from the byte 0xFF.
        for (int letter; (letter = std::fgetc(output)) != EOF;) said += char(letter);
        pclose(output);
        const std::string path = folder.string() + "/";
        for (std::size_t at; (at = said.find(path)) != said.npos;) said.erase(at, path.size());
        return said;
    }
};
