/*
 * Checks that a flood of log messages is cut off, but not too early.
 */
#include "core/Log.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

TEST(LogDeathTest, LimitsFloodsOfMessages) {
    const std::string file = FreshFolder() + "/log";
    // Runs in the death test's child process, so redirecting stderr and exiting don't affect the
    // other tests.
    const auto flood = [&file] {
        if (!std::freopen(file.c_str(), "w", stderr)) std::_Exit(1);
        // Unlimited, the 31 characters of each message would add up to over 6 million bytes.
        for (int i = 0; i < 200'000; ++i) ConsoleLog("the host says something strange");
        std::_Exit(0);
    };
    EXPECT_EXIT(flood(), testing::ExitedWithCode(0), "");
    EXPECT_GT(std::filesystem::file_size(file), 30'000u)
        << "the limit must be higher than what games usually write";
    EXPECT_LT(std::filesystem::file_size(file), 300'000u);
}

}  // namespace
}  // namespace Orvanta
