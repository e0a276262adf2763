#include "game/common/log/TechFunnelLogger.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"
#include "game/services/statistics/AdjustAnalytics.h"
#include "game/services/statistics/AdjustEventsConfig.h"
#include "tests/engine/services/ScriptedServices.h"

namespace {

using namespace game;

struct TechFunnelLoggerTest : testing::Test {
    static void SetEndDate(DateTime date) {
        Assets::Load<TechFunnelLoggerConfig>("TechFunnelLoggerConfig")->logToAdjustEndDateTicksUtc = date.Ticks;
    }
    ~TechFunnelLoggerTest() override {
        TechFunnelLogger::SetEnabled(false);
        SetEndDate({});
        FrameLoop::Reset();
    }
    /// The logged milestones of that kind: "TF.Begin TF.End ".
    static std::string Names(const std::string& log, const std::string& kind) {
        std::string names;
        for (std::size_t at = 0; (at = log.find(kind + "TF.", at)) != std::string::npos; ++at) {
            const std::size_t from = at + kind.size();
            names += log.substr(from, log.find_first_of("=,", from) - from) + " ";
        }
        return names;
    }
    template <class Action> static std::string LogOf(Action action) {
        testing::internal::CaptureStderr();
        action();
        return testing::internal::GetCapturedStderr();
    }
    static constexpr const char* Logged = "[TechFunnelLogger]: ";
    static constexpr const char* HandedOver = "[AdjustDebugTechFunnelEvent]: ";
};

TEST_F(TechFunnelLoggerTest, MilestonesAreLoggedAndWaitForTheAttributionService) {
    UseScripted<ScriptedAttribution>();
    SetEndDate(DateTime::UtcNow() + TimeSpan::FromSeconds(3600));
    TechFunnelLogger::SetEnabled(true);
    const std::string before = LogOf([] {
        TechFunnelLogger::WriteEvent("Begin");
        for (int i = 0; i < 2; ++i) TechFunnelLogger::WriteEventOnes("Once");
    });
    EXPECT_EQ(Names(before, Logged), "TF.Begin TF.Once ");
    EXPECT_EQ(Names(before, HandedOver), "");
    const AdjustEventsConfig config;
    AdjustAnalytics::Initialize(&config);
    const std::string after = LogOf([] { TechFunnelLogger::WriteEvent("End"); });
    EXPECT_EQ(Names(after, HandedOver), "TF.Begin TF.Once TF.End ");
}

TEST_F(TechFunnelLoggerTest, AfterTheEndDateTheyAreAtMostLogged) {
    UseScripted<ScriptedAttribution>();
    const AdjustEventsConfig config;
    AdjustAnalytics::Initialize(&config);
    TechFunnelLogger::SetEnabled(true);
    const std::string late = LogOf([] { TechFunnelLogger::WriteEvent("Late"); });
    EXPECT_EQ(Names(late, Logged), "TF.Late ");
    EXPECT_EQ(Names(late, HandedOver), "");
    TechFunnelLogger::SetEnabled(false);
    EXPECT_EQ(LogOf([] { TechFunnelLogger::WriteEvent("Off"); }), "");
}

}  // namespace
