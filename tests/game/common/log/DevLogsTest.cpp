/*
 * Checks which loggers exist at each log level. A disabled logger converts to false, so callers
 * can test it before they log.
 */
#include "game/common/log/DevLogs.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"

namespace game {
namespace {

TEST(DevLogs, LoggersArePresentWhileTheirLevelIsAllowed) {
    // The enum is no plain scale of severity here: Exception hides both loggers, just as Error
    // does.
    struct {
        LogLevel Level;
        bool Info, Warning;
    } cases[] = {{LogLevel::Error, false, false},
                 {LogLevel::Assert, false, false},
                 {LogLevel::Warning, false, true},
                 {LogLevel::Exception, false, false},
                 {LogLevel::Info, true, true}};
    for (auto& c : cases) {
        DevLogs::SetLogLevel(c.Level);
        EXPECT_EQ(static_cast<bool>(DevLogs::Info()), c.Info);
        EXPECT_EQ(static_cast<bool>(DevLogs::Warning()), c.Warning);
    }
    EXPECT_THROW(DevLogs::SetLogLevel(static_cast<LogLevel>(-1)), ArgumentOutOfRangeError);
    // The rejected level leaves Info, the last valid one, in force.
    EXPECT_TRUE(DevLogs::Info());
    DevLogs::SetLogLevel(LogLevel::Info);
}

}  // namespace
}  // namespace game
