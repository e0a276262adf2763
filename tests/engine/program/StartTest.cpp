#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/program/DataFolder.h"
#include "engine/program/Options.h"

namespace engine {
namespace {

std::string ErrorOf(const auto& call) {
    try {
        call();
    } catch (const Error& error) {
        return error.what();
    }
    return "";
}

TEST(StartTest, ReadsDates) {
    auto ticks = [](const char* date) {
        const char* arguments[] = {"play", "--now", date};
        return Options::Read(3, arguments).Now->Ticks;
    };
    constexpr std::int64_t noon = 639'028'656'000'000'000;  // of 1 January 2026
    EXPECT_EQ(ticks("2026-01-01T12:00:00Z"), noon);
    EXPECT_EQ(ticks("2026-01-01 12:00"), noon);
    EXPECT_EQ(ticks("2026-01-02"), noon + 12 * 3600 * TimeSpan::TicksPerSecond);
    EXPECT_EQ(ticks("0001-01-01"), 0);
    for (const char* wrong : {"2026-02-29", "2026-01-01T24:00", "2026-01-01x", "tomorrow", "2026-01", ""}) {
        EXPECT_NE(ErrorOf([&] { ticks(wrong); }), "") << wrong;
    }
}

TEST(StartTest, ADataFolderBelongsToOneGame) {
    std::string path = testing::TempDir() + "data-" + std::to_string(getpid());
    {
        DataFolder first(path + "/new/folder");
        EXPECT_NE(ErrorOf([&] { DataFolder second(path + "/new/folder"); }).find("already running"), std::string::npos);
    }
    EXPECT_EQ(ErrorOf([&] { DataFolder again(path + "/new/folder"); }), "");
    EXPECT_EQ(ErrorOf([&] { DataFolder file(path + "/new/folder/lock/x"); }),
              "Can't make the data folder " + path + "/new/folder/lock/x: Not a directory");
    std::filesystem::remove_all(path);
}

TEST(StartTest, TheLogStartsWithItsLineAndKeepsThePreviousLog) {
    std::string path = testing::TempDir() + "log-" + std::to_string(getpid());
    std::filesystem::create_directories(path);
    auto text = [&](const char* name) {
        std::ifstream file(path + name);
        return std::string(std::istreambuf_iterator<char>(file), {});
    };
    Log::WriteTo(path + "/game.log", "Version 1");
    for (int i = 0; i < 30; ++i) Log::Error("fails in each frame");
    EXPECT_EQ(Log::Errors().back(), "30 × fails in each frame");
    Log::WriteTo(path + "/game.log", "Version 2");
    Log::Warning("odd");
    Log::SetClock([] { return 12.5f; });
    Log::Warning("late");
    Log::SetClock(nullptr);
    EXPECT_EQ(text("/game.log"), "Version 2\nwarning: odd\n   12.50  warning: late\n");
    EXPECT_TRUE(text("/game.previous.log").starts_with("Version 1\nerror: fails in each frame\nerror: fails"));
    EXPECT_LT(text("/game.previous.log").size(), 400u);
    std::filesystem::remove_all(path);
}

}  // namespace
}  // namespace engine
