#pragma once
#include "Folders.h"
#include "engine/base/Culture.h"
#include <clocale>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <string>
#include <unistd.h>

// Runs each test as if the player's device, and a library that followed it, spoke that language.
class UnderEachLocale : public testing::TestWithParam<const char*> {
protected:
    void SetUp() override
    {
        std::string name = GetParam(), folder = BuildFolder() + "/locales/";
        Culture::Set(name == "C" ? "en_US" : name);
        if (name == "C") return;
        if (!std::filesystem::exists(folder + name + ".UTF-8")) Make(name, folder);
        setenv("LOCPATH", folder.c_str(), 1);
        ASSERT_TRUE(std::setlocale(LC_ALL, (name + ".UTF-8").c_str()));
        ASSERT_EQ(std::string(std::localeconv()->decimal_point), ",");
    }
    void TearDown() override
    {
        std::setlocale(LC_ALL, "C");
        unsetenv("LOCPATH");
        Culture::Set("en_US");
    }

private:
    // Other tests may make the same one meanwhile: the first that is whole stays.
    static void Make(const std::string& name, const std::string& folder)
    {
        std::string own = folder + std::to_string(getpid());
        std::filesystem::create_directories(folder);
        ASSERT_EQ(std::system(("localedef --no-archive -f UTF-8 -i " + name + " '" + own + "'").c_str()), 0);
        std::error_code isThere;
        std::filesystem::rename(own, folder + name + ".UTF-8", isThere);
        if (isThere) std::filesystem::remove_all(own);
    }
};
#define EACH_LOCALE(suite) INSTANTIATE_TEST_SUITE_P(Locales, suite, testing::Values("C", "de_DE", "tr_TR"))
