#include "engine/base/Log.h"
#include "engine/container/Implements.h"
#include "engine/render/Environment.h"
#include "game/Features/Cheats/CheatOptionInterfaces.h"
#include "game/Features/Cheats/ICheatOptions.h"
#include "game/Features/Performance/IPerformanceService.h"
#include "game/GameServices/Rendering/IGameRenderService.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI/Services/IViewNavigationTrackingService.h"

namespace game {
namespace {

class QualityCheatOptions final : public Implements<ICheatOptions> {
public:
    QualityCheatOptions(IPerformanceService* performance, IDynamicPerformanceController* dynamic)
        : _performance(performance), _dynamic(dynamic) {}
    void AddToPanel() override {
        CheatPage(CheatCategory::QualitySettings, this)
            .Value(
                "Quality", [this] { return static_cast<int>(_performance->CurrentQualityLevel()); },
                [this](int level) { _performance->SetQualityLevel(static_cast<QualityLevel>(level)); })
            .Value(
                "Fog", [] { return Environment::IsFogOn(); }, [](bool isOn) { Environment::SetFogOn(isOn); })
            .Value(
                "DynamicPerformance", [this] { return _dynamic->IsActive(); },
                [this](bool isActive) { _dynamic->SetIsActive(isActive); })
            .Button("LogDetails", [this] {
                Log::Info("Main quality: " + std::to_string(static_cast<int>(_performance->CurrentQualityLevel())) +
                          "\nQualityIndex: " + std::to_string(_performance->CurrentQualityIndex()));
            });
    }

private:
    IPerformanceService* _performance;
    IDynamicPerformanceController* _dynamic;
};

class CheatOptions final : public Implements<ICheatOptions> {
public:
    CheatOptions(IViewInfoProvider* views, IGameRenderService* rendering) : _views(views), _rendering(rendering) {}
    void AddToPanel() override {
        CheatPage(CheatCategory::DebugInfo, this)
            .Shown("CurrentViewName", [this] { return _views->GetCurrentViewName(); })
            .Shown("PreviousViewName", [this] { return _views->GetPreviousViewName(); })
            .Shown("IsGameRendering", [this] { return _rendering->IsCameraRendersGame(); })
            .Button("TestLogLevel", [] {
                Log::Info("Test Info message");
                Log::Warning("Test Warning message");
                Log::Error("Test Error message");
                Log::Error("Catched Test Exception message");
                throw std::runtime_error("Uncatched Test Exception message");
            });
    }

private:
    IViewInfoProvider* _views;
    IGameRenderService* _rendering;
};

class MinimapCheatOptions final : public Implements<IMinimapCheatOptions, ICheatOptions> {
public:
    bool IsSmallMap() const override { return _isSmallMap; }
    float ScrollSpeed() const override { return _scrollSpeed; }
    float ZoomSpeed() const override { return _zoomSpeed; }
    void AddToPanel() override {
        CheatPage(CheatCategory::Map, this)
            .Value("IsSmallMap", _isSmallMap)
            .Value("ScrollSpeed", _scrollSpeed)
            .Value("ZoomSpeed", _zoomSpeed);
    }

private:
    bool _isSmallMap = false;
    float _scrollSpeed = 1, _zoomSpeed = 0.15f;
};

}  // namespace

BINDING(QualityCheatOptions) { builder.BindInterfacesTo<QualityCheatOptions>(); }
BINDING(CheatOptions) { builder.BindInterfacesTo<CheatOptions>(); }
BINDING(MinimapCheatOptions) { builder.BindInterfacesTo<MinimapCheatOptions>(); }

}  // namespace game
