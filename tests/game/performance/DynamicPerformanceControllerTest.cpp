#include <gtest/gtest.h>

#include "engine/container/ContainerBuilder.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/configuration/IGameConfigProvider.h"
#include "game/metagame/configuration/QualitySettingsConfiguration.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/configuration/data/QualitySettingsConfig.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/performance/PerformanceTracker.h"

namespace game {
namespace {

/// The authored quality levels on a device that draws this many frames per second, up to its limit.
struct Device final : Implements<IGameConfigProvider, IPerformanceService, IPerformanceTrackingMonitor> {
    GameConfig* Get() override { return &Config; }

    void Initialize() override {}
    Event<const PerformanceSettingsData&>& OnSettingsUpdated() override { return Updated; }
    int CurrentQualityIndex() const override { return Index; }
    QualityLevel CurrentQualityLevel() const override { return Quality->GetQuality(Index); }
    const PerformanceSettingsData& CurrentPerformanceSettings() const override {
        const auto [level, raised] = Quality->ConvertToQuality(Index);
        return Settings = Quality->GetPerformanceSettings(level, raised);
    }
    void SetIsBattleStarted(bool) override {}
    void SetQualityLevel(QualityLevel) override {}
    bool TryDowngrade() override { return Index > 0 && Index--; }
    bool TryUpgrade() override { return Index < Quality->MaxQualityIndex() && ++Index; }

    ReactiveProperty<bool>& IsPerformanceTrackingDataDisplayed() override { return Displayed; }
    void StartTracking(const std::string&, int first, int second) override { Tracker.Start(first, second); }
    PerformanceTrackingData GetTracking(const std::string&) override { return Tracker.GetPerformanceTrackingData(); }
    PerformanceTrackingData StopTracking(const std::string&) override { return Tracker.Stop(); }

    GameConfig Config;
    IQualitySettingsConfiguration* Quality = nullptr;
    Event<const PerformanceSettingsData&> Updated;
    ReactiveProperty<bool> Displayed;
    PerformanceTracker Tracker;
    mutable PerformanceSettingsData Settings{{}};
    int Index = 0;
};

TEST(DynamicPerformanceController, ASlowDeviceGetsAPlainerPictureAndAFastOneABetter) {
    for (const auto& [fps, isSwitchedOnLater] : {std::pair{12, false}, {60, false}, {12, true}}) {
        Device device;
        device.Config.QualitySettings = Assets::Load<QualitySettingsConfig>("QualitySettingsConfig");
        device.Config.GameFeatures.IsDynamicPerformanceEnabled = !isSwitchedOnLater;
        MessageInfo<SceneLoadedSignal> loaded;
        SignalBus signals({&loaded}, nullptr);
        ContainerBuilder containerBuilder;
        LifetimeScopeBuilder builder(containerBuilder);
        builder.BindInterfacesTo(&device);
        builder.Bind(&signals);
        for (const char* service : {"GameFeaturesConfiguration", "GameSettingsConfiguration",
                                    "QualitySettingsConfiguration", "DynamicPerformanceController"}) {
            Binding::Install(service, builder);
        }
        const auto services = containerBuilder.Build();
        device.Quality = services->Resolve<IQualitySettingsConfiguration>();
        const int last = device.Quality->MaxQualityIndex();
        device.Index = last / 2;
        auto* controller = services->Resolve<IDynamicPerformanceController>();
        dynamic_cast<INeedInitialize&>(*controller).Initialize();
        signals.Fire(SceneLoadedSignal{"City"});
        controller->SetIsActive(true);
        for (float time = 0; time < 400; time += 0.1f) {
            FrameLoop::Step(0.1f);
            const int allowed = static_cast<int>(device.CurrentPerformanceSettings().BattleFramerate);
            device.Tracker.TrackFrameFPS(std::min(fps, allowed));
        }
        EXPECT_EQ(device.Index, fps < 30 ? 0 : last) << fps << " frames a second";
        FrameLoop::Reset();
    }
}

// Each level is measured for many seconds: one that changes nothing would waste them.
TEST(QualityLevels, EveryStepChangesSomethingAndEachCanBeReached) {
    Device device;
    device.Config.QualitySettings = Assets::Load<QualitySettingsConfig>("QualitySettingsConfig");
    QualitySettingsConfiguration quality(&device);
    const auto at = [&](int index) {
        const auto [level, raised] = quality.ConvertToQuality(index);
        return quality.GetPerformanceSettings(level, raised);
    };
    const auto all = [](const PerformanceSettingsData& s) {
        return std::tuple(s.UIFramerate, s.BattleFramerate, s.EngineQualityLevel, s.ActiveShaders, s.ResolutionScale,
                          s.LodBias, s.TextureQuality, s.ActivateCellDistance, s.DynamicObjectConfig,
                          s.IsUnitObstacleAvoidanceActive, s.MaxPropsLodLevel, s.MaxLodLevel);
    };
    for (int index = 1; index <= quality.MaxQualityIndex(); ++index) {
        EXPECT_NE(all(at(index)), all(at(index - 1))) << "step " << index;
        EXPECT_LT(at(index).TargetSlowFrameRation, static_cast<int>(at(index - 1).BattleFramerate)) << "step " << index;
    }
}

}  // namespace
}  // namespace game
