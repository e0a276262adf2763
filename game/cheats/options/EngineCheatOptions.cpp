/*
 * Holds the debug panel pages for the engine side of the game: quality, view names and logging,
 * map, performance, hang reports, mesh scans and shaders. Each class is bound through
 * ICheatOptions, and its AddToPanel lays out one page whose entries lead to its own fields, to
 * services or straight to static settings. Windows come into being late, so they are resolved when
 * needed instead of being injected. The debug info page runs a routine that refreshes its cached
 * view names, and the performance page starts a task that it can also cancel.
 */
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/container/Implements.h"
#include "engine/container/ObjectResolver.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Physics.h"
#include "engine/render/Drawing.h"
#include "engine/render/Environment.h"
#include "engine/render/LodGroup.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "game/cheats/ICheatOptions.h"
#include "game/common/Binding.h"
#include "game/common/effects/EffectsDictionaryStorage.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/log/DebugConfigurations.h"
#include "game/common/log/DevLogs.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/routines/ICoroutineContainer.h"
#include "game/common/settings/CheatOptionInterfaces.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/performance/IPerformanceTrackingMonitor.h"
#include "game/performance/PerformanceService.h"
#include "game/performance/PerformanceTracker.h"
#include "game/performance/tests/IPerformanceTestService.h"
#include "game/performance/tests/PerformanceTestTemplateStorage.h"
#include "game/start/UIBindingsScopeInstaller.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/map/MapViewModels.h"
#include "game/ui/services/IGameRenderService.h"
#include "game/ui/services/IViewNavigationTrackingService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/shooting/aim/MeshScanSettings.h"

namespace game {
namespace {

class QualityCheatOptions final : public Implements<ICheatOptions> {
public:
    QualityCheatOptions(IPerformanceService* performance, IDynamicPerformanceController* dynamic,
                        IObjectResolver* resolver)
        : _performance(performance), _dynamic(dynamic), _resolver(resolver) {}
    void AddToPanel() override {
        const auto* windows = _resolver->Resolve<IUICheatProvider>();
        // Entries given a getter and a setter call through on every use, while the two Alpha
        // values, Scale and TextureLimit are captured by reference. The canvas groups and the
        // drawing settings must therefore outlive the page's options.
        CheatPage(CheatCategory::QualitySettings, this)
            .NamedChoice(
                "Quality", [this] { return _performance->CurrentQualityLevel(); },
                [this](QualityLevel level) { _performance->SetQualityLevel(level); })
            .Shown("PerformanceScore", &PerformanceService::PerformanceScore)
            .Value("ScreensCanvas", windows->ScreensCanvasGroup()->Alpha)
            .Value("PopupsCanvas", windows->PopupsCanvasGroup()->Alpha)
            .Value("MaximumLODLevel", &LodGroup::FirstLevel, &LodGroup::SetFirstLevel)
            .Value("LODBias", &LodGroup::Bias, &LodGroup::SetBias)
            .Value("FixedTimestep", &Clock::FixedStep, &Clock::SetFixedStep)
            .Value("AutoSimulation", &Physics::RunsByItself, &Physics::SetRunsByItself)
            .Value("AutoSyncTransforms", &Physics::SyncsByItself, &Physics::SetSyncsByItself)
            .Value("Resolution", Drawing::GetSettings().Scale)
            .Value("TextureQuality", Drawing::GetSettings().TextureLimit)
            .Value(
                "Fog", [] { return Environment::IsFogOn(); }, [](bool isOn) { Environment::SetFogOn(isOn); })
            .Value(
                "DynamicPerformance", [this] { return _dynamic->IsActive(); },
                [this](bool isActive) { _dynamic->SetIsActive(isActive); })
            .Button("LogDetails", [this] {
                Log::Info("Main quality: " + NameOf(_performance->CurrentQualityLevel()) +
                          "\nQualityIndex: " + std::to_string(_performance->CurrentQualityIndex()));
            });
    }

private:
    IPerformanceService* _performance;
    IDynamicPerformanceController* _dynamic;
    IObjectResolver* _resolver;  // windows are created after the options
};

/// Options whose values are refreshed at intervals, not continuously.
class AbstractUpdatableCheatOptions : public Lifetime {
public:
    bool IsUpdatePlaying() const { return _isUpdatePlaying; }

protected:
    ~AbstractUpdatableCheatOptions() = default;
    virtual void Refresh() = 0;
    void SetUpdatePlaying(bool isPlaying) {
        // The exchange stores the new state and returns the old one. A second call with true gets
        // true back and stops here, so two routines never run side by side.
        if (std::exchange(_isUpdatePlaying, isPlaying) == isPlaying) return;
        if (isPlaying) {
            _updates->Start(Update());
        } else {
            _updates->Stop();
        }
    }

private:
    Routine Update() {
        constexpr float SecondsBetween = 0.5f;
        // The wait sits in the loop's step, so the first Refresh comes before any waiting and the
        // next ones half a second apart. The loop has no end of its own; Stop is what ends it.
        for (;; co_await RealSeconds{SecondsBetween}) Refresh();
    }
    ICoroutineContainer* _updates = CoroutineRunnerRoot::Instance().GetContainer();
    bool _isUpdatePlaying = false;
};

// Lists its interfaces by hand instead of deriving from Implements, because the Lifetime that
// CheatPage needs as owner already comes from its base class.
class CheatOptions final : public AbstractUpdatableCheatOptions, public ICheatOptions {
public:
    using Implemented = InterfaceList<ICheatOptions>;
    CheatOptions(IViewInfoProvider* views, IGameRenderService* rendering) : _views(views), _rendering(rendering) {}
    void AddToPanel() override {
        // The options are added on the panel's first visibility change, so nothing is polled
        // before that.
        SetUpdatePlaying(true);
        // The two view names are copies from the last Refresh and stand still while auto refresh
        // is off, until RefreshDebugInfo is pressed. IsGameRendering asks the service directly and
        // is current at every read.
        CheatPage(CheatCategory::DebugInfo, this)
            .Shown("IsDebugInfoAutoRefreshEnabled", [this] { return IsUpdatePlaying(); })
            .Button("EnableAutoRefreshDebugInfo", [this] { SetUpdatePlaying(true); })
            .Button("DisableAutoRefreshDebugInfo", [this] { SetUpdatePlaying(false); })
            .Button("RefreshDebugInfo", [this] { Refresh(); })
            .Shown("CurrentViewName", [this] { return _currentViewName; })
            .Shown("PreviousViewName", [this] { return _previousViewName; })
            .Shown("IsGameRendering", [this] { return _rendering->IsCameraRendersGame(); })
            .NamedChoice("LogType", &DevLogs::GetLogLevel, &DevLogs::SetLogLevel)
            .Value("IsErrorNotificationEnabled", &DebugPanel::ShowsErrors, &DebugPanel::SetShowsErrors)
            .Button("TestLogLevel", [] {
                // The fourth message is merely logged, whereas the exception isn't caught here and
                // leaves the delegate for its caller to deal with.
                Log::Info("Test Info message");
                Log::Warning("Test Warning message");
                Log::Error("Test Error message");
                Log::Error("Catched Test Exception message");
                throw std::runtime_error("Uncatched Test Exception message");
            });
    }

private:
    void Refresh() override {
        _currentViewName = _views->GetCurrentViewName();
        _previousViewName = _views->GetPreviousViewName();
    }

    IViewInfoProvider* _views;
    IGameRenderService* _rendering;
    std::string _currentViewName, _previousViewName;
};

class MinimapCheatOptions final : public Implements<IMinimapCheatOptions, ICheatOptions> {
public:
    explicit MinimapCheatOptions(IObjectResolver* resolver) : _resolver(resolver) {}
    // The getters return the very fields the panel edits, so a change is seen at the next call.
    bool IsSmallMap() const override { return _isSmallMap; }
    float ScrollSpeed() const override { return _scrollSpeed; }
    float ZoomSpeed() const override { return _zoomSpeed; }
    void AddToPanel() override {
        CheatPage(CheatCategory::Map, this)
            .Value("IsSmallMap", _isSmallMap)
            .Value("ScrollSpeed", _scrollSpeed)
            .Value("ZoomSpeed", _zoomSpeed)
            .Button("ShowMinimap", [this] { SetMinimapActive(true); })
            .Button("HideMinimap", [this] { SetMinimapActive(false); });
    }

private:
    void SetMinimapActive(bool isActive) {
        auto* minimap = _resolver->Resolve<IWindowProvider>()->GetPopup<MinimapViewModel>(true);
        // A window without a view is left alone, and the press has no effect.
        if (minimap->ViewRoot) minimap->ViewRoot->Object().SetActive(isActive);
    }

    IObjectResolver* _resolver;  // windows are created after the options
    bool _isSmallMap = false;
    float _scrollSpeed = 1, _zoomSpeed = 0.15f;
};

class PerformanceInfoCheatOptions final : public Implements<ICheatOptions> {
public:
    PerformanceInfoCheatOptions(IPerformanceTrackingMonitor* monitor, IPerformanceTestService* tests,
                                IPerformanceTestTemplateStorage* templates)
        : _monitor(monitor), _tests(tests), _templates(templates) {}
    void AddToPanel() override {
        // Preselects the first template, so that StartAutoTest has an id to play at once. With no
        // templates the selection is left as it was.
        if (const auto tests = _templates->IsSet(); !tests.empty()) _testId = tests.front().Text();
        CheatPage(CheatCategory::AvgPerformance, this)
            .Value(
                "ShowPerformanceTrackingData",
                [this] { return _monitor->IsPerformanceTrackingDataDisplayed().Value(); },
                [this](bool isOn) { _monitor->IsPerformanceTrackingDataDisplayed().SetValue(isOn); })
            .Choice("TestTemplateId", _testId,
                    [this] {
                        // Built from the storage on every call, so it follows the templates
                        // present then.
                        std::vector<std::string> names;
                        for (const auto& id : _templates->IsSet()) names.emplace_back(id.Text());
                        return names;
                    })
            .Button("RefreshPerformanceTrackingData",
                    [this] { _monitor->StartTracking(PerformanceTrackingMonitor::CampaignTracker, 30, 26); })
            .Button("StartAutoTest", [this] { Test().Forget(); });
    }

private:
    Task<> Test() {
        const std::string group = "AvgPerformance";
        // A new start cancels the run before it. The source is then replaced, because a cancelled
        // one would stop the new test too.
        _test.Cancel();
        _test = CancellationSource();
        // Copied to a local, so this run keeps its own token when a later start replaces _test.
        const CancellationToken token = _test.Token();
        // The button refers to the member, not to the local token, so it stops whichever run is
        // current. The group text matches the enumerator's name, which puts the button on this
        // page.
        DebugPanel::Add(group, static_cast<int>(CheatCategory::AvgPerformance),
                        {"StopTest", Delegate<void()>{this, [this] { _test.Cancel(); }}});
        try {
            const PerformanceResult result = co_await _tests->PlayAsync(PerformanceTestTemplateId(_testId), token);
            // A cancelled test may end by returning a result or by throwing. The token check
            // covers the first case and the handler below the second, with the same message.
            Log::Info(token.IsCancelled() ? "Performance test cancelled" : result.ToString());
        } catch (const OperationCancelledError&) {
            Log::Info("Performance test cancelled");
        } catch (const std::exception& error) {
            Log::Error(std::string("Performance test failed, error detected\n") + error.what());
        }
        // Reached after a result, a cancellation and a failure alike, as neither handler returns
        // or throws again.
        DebugPanel::Remove(group, "StopTest");
    }

    IPerformanceTrackingMonitor* _monitor;
    IPerformanceTestService* _tests;
    IPerformanceTestTemplateStorage* _templates;
    std::string _testId;
    CancellationSource _test;
};

/// Only phones report programs that don't respond, so hanging elsewhere would show nothing.
class ANRCheatOptions final : public Implements<ICheatOptions> {
public:
    void AddToPanel() override {
        CheatPage(CheatCategory::ANR, this)
            .Value("GenerateANROnAppPause", _generateANROnAppPause)
            .Button("GenerateANR", [] { Log::Info("Generate ANR on the UI thread"); });
    }

private:
    bool _generateANROnAppPause = false;
};

// Needs no fields: the switch is a static setting, and the panel gets its getter and setter
// directly.
class MeshScanOptions final : public Implements<ICheatOptions> {
public:
    void AddToPanel() override {
        CheatPage(CheatCategory::MeshScanVolume, this)
            .Value("ShowMeshScanVolume", &MeshScanSettings::ShowMeshScanVolume,
                   &MeshScanSettings::SetShowMeshScanVolume);
    }
};

/// Shows each effect once, so that its shaders get built.
class ShaderCheatOptions final : public Implements<ICheatOptions> {
public:
    ShaderCheatOptions(IPlayerProvider* players, EffectsDictionaryStorage* effects)
        : _players(players), _effects(effects) {}
    void AddToPanel() override {
        CheatPage(CheatCategory::Shaders, this).Button("SpawnAllAssets", [this] {
            // Read once per press, so every effect is requested at the same spot. There must be a
            // player by then, since his body is used at once.
            const Vector3 place = _players->Player()->Body()->Position();
            for (const auto& effect : _effects->list) EffectsInvoker::Request(EffectRequest(place, effect.tag));
        });
    }

private:
    IPlayerProvider* _players;
    EffectsDictionaryStorage* _effects;
};

}  // namespace

// Binding is what puts a page into the loader's list of ICheatOptions. The order of these lines
// doesn't set the order of the pages, which comes from the category number.
BINDING(PerformanceInfoCheatOptions) { builder.BindInterfacesTo<PerformanceInfoCheatOptions>(); }
BINDING(MeshScanOptions) { builder.BindInterfacesTo<MeshScanOptions>(); }
BINDING(ANRCheatOptions) { builder.BindInterfacesTo<ANRCheatOptions>(); }
BINDING(ShaderCheatOptions) { builder.BindInterfacesTo<ShaderCheatOptions>(); }
BINDING(QualityCheatOptions) { builder.BindInterfacesTo<QualityCheatOptions>(); }
BINDING(CheatOptions) { builder.BindInterfacesTo<CheatOptions>(); }
// Bound under two interfaces, so that the settings edited on the page can be read through
// IMinimapCheatOptions.
BINDING(MinimapCheatOptions) { builder.BindInterfacesTo<MinimapCheatOptions>(); }

}  // namespace game
