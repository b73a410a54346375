#include "engine/base/Log.h"
#include <cstdio>
#include <gtest/gtest.h>

// A step, routine, callback or listener that fails ends only itself and is logged. Here that fails the test, unless the
// test listens to the log itself.
namespace {
class UnexpectedFailures : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override
    {
        Log::SetSink([](const Log::Line& line) {
            std::fprintf(stderr, "%s\n", line.text.c_str());
            bool isFailure = line.level == Log::Level::Error && line.text.find(" failed: ") != std::string::npos;
            if (isFailure) ADD_FAILURE() << line.text << " " << line.about;
        });
    }
};

const bool isListening = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new UnexpectedFailures);
    return true;
}();
} // namespace
