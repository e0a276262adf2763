#include "game/performance/PerformanceService.h"

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/program/Application.h"
#include "engine/render/Drawing.h"
#include "engine/render/LodGroup.h"
#include "game/metagame/configuration/QualitySettingsConfiguration.h"
#include "game/metagame/configuration/data/QualitySettingsConfig.h"
#include "game/metagame/services/IQualityIndexService.h"
#include "game/metagame/storage/IRemoteDataService.h"
#include "tests/game/metagame/MetagameTest.h"

namespace game {
namespace {

struct Outside final : Lifetime, IRemoteDataService, IQualityIndexService {
    bool IsInitialized() const override { return HasAnswered; }
    bool IsLoadingFinished() const override { return HasAnswered; }
    std::optional<std::string> GetData(std::string_view) const override { return {}; }
    Task<DataLoadResult> LoadData(TimeSpan) override { co_return DataLoadResult{}; }
    int MaxQualityIndex() override { return 2; }
    int MinQualityIndex() override { return 0; }
    int GetQualityIndex(float, int) override { return Index; }
    void SetQualityIndex(int qualityIndex) override { Index = qualityIndex; }
    bool HasAnswered = true;
    int Index = 1;
};

// index:  0 Low   1 the same with High's resolution   2 High
struct PerformanceServiceTest : MetagameTest {
    PerformanceServiceTest()
        : MetagameTest(R"({
        "GameFeatures": {"MaxLODLevel": -1, "FpsLimit": 30},
        "QualitySettings": {"IsQualityLevelControlEnabled": true,
            "PerformanceSettingsSet": [
                {"QualityLevel": "ExtraLow", "UIFramerate": "Low", "BattleFramerate": "Medium", "ResolutionScale": 0.5,
                 "LodBias": 1, "FixedTimestep": 0.05, "MaxLodLevel": 2},
                {"QualityLevel": "Low", "UIFramerate": "High", "BattleFramerate": "High", "ResolutionScale": 1,
                 "LodBias": 2, "FixedTimestep": 0.02, "MaxLodLevel": 0}],
            "QualityLevelTransition": [{"Transition": ["ResolutionScale"]}]}})") {}
    ~PerformanceServiceTest() override {
        Drawing::GetSettings() = {};
        Drawing::SetQuick({});
        LodGroup::SetBias(1);
        LodGroup::SetFirstLevel(0);
        Application::SetTargetFrameRate(60);
        FrameLoop::Reset();
    }
    Outside Others;
    QualitySettingsConfiguration Quality{&Config};
    Owned<PerformanceService> Service =
        MakeOwned<PerformanceService>(&Quality, &Others, &Get<IGameFeaturesConfiguration>(), &Others);
};

TEST_F(PerformanceServiceTest, GoesStepByStep) {
    int told = 0;
    Service->OnSettingsUpdated().Add({&Others, [&](const PerformanceSettingsData&) { ++told; }});
    Service->Initialize();
    EXPECT_EQ(Drawing::GetSettings().Scale, 1) << "already the next level's";
    EXPECT_EQ(LodGroup::Bias(), 1);
    EXPECT_EQ(LodGroup::FirstLevel(), 2);
    EXPECT_EQ(Application::TargetFrameRate(), 30);
    Service->SetIsBattleStarted(true);
    EXPECT_EQ(Application::TargetFrameRate(), 45);
    EXPECT_EQ(told, 1);

    EXPECT_TRUE(Service->TryUpgrade());
    EXPECT_FALSE(Service->TryUpgrade());
    EXPECT_EQ(LodGroup::Bias(), 2);
    EXPECT_EQ(Service->CurrentQualityLevel(), QualityLevel::Low);
    EXPECT_EQ(told, 2);
}

TEST_F(PerformanceServiceTest, WithoutAGraphicsCardTheSavedQualityStaysAsItIs) {
    Config.Config.QualitySettings->QualityLevelWithoutGraphicsCard = QualityLevel::ExtraLow;
    Others.Index = 2;
    Drawing::SetQuick(true);
    Service->Initialize();
    EXPECT_EQ(Drawing::GetSettings().Scale, 0.5f);
    EXPECT_FALSE(Service->TryUpgrade());
    Drawing::SetQuick({});
    EXPECT_EQ(Service->CurrentQualityIndex(), 2);

    Drawing::SetQuick(true);
    Config.Config.QualitySettings->QualityLevelWithoutGraphicsCard = QualityLevel::Low;
    EXPECT_TRUE(Service->TryDowngrade());
    EXPECT_EQ(Service->CurrentQualityIndex(), 1);
    EXPECT_EQ(Others.Index, 2);
}

TEST_F(PerformanceServiceTest, AFrameLimitAppliesToPhysicsToo) {
    Config.Config.GameFeatures.IsFpsLimited = true;
    Others.HasAnswered = false;
    Service->Initialize();
    EXPECT_EQ(Service->CurrentQualityIndex(), 0) << "nothing is known yet";
    EXPECT_EQ(Application::TargetFrameRate(), 30);
    EXPECT_FLOAT_EQ(Clock::FixedStep(), 1 / 30.0f);
    Others.HasAnswered = true;
    Config.Config.GameFeatures.ForceSetQuality = true;
    Config.Config.GameFeatures.ForcedQualityLevel = QualityLevel::Low;
    Others.Index = 0;
    EXPECT_TRUE(Service->TryDowngrade());
    EXPECT_EQ(Service->CurrentQualityLevel(), QualityLevel::Low) << "a forced level keeps winning";
    EXPECT_FLOAT_EQ(Clock::FixedStep(), 0.02f);
}

}  // namespace
}  // namespace game
