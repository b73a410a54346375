/*
 * Finds the letter named in a server's answer, checks that only its owner can read and write the
 * file, and takes the code from it.
 */
#pragma once
#include "engine/base/Json.h"
#include "engine/base/SafeFile.h"
#include <gtest/gtest.h>
#include <sys/stat.h>

// What the letter says that an answer names.
inline std::string CodeIn(const Json& answer)
{
    const std::string file = *answer["letter"].To<std::string>();
    struct stat facts;
    EXPECT_EQ(stat(file.c_str(), &facts), 0);
    EXPECT_EQ(facts.st_mode & 0777, 0600u);
    const std::string text = SafeFile::Read(file).value_or(""), before = "Your code is ";
    // From "Your code is 482913" this takes "482913".
    return text.substr(text.find(before) + before.size(), 6);
}
