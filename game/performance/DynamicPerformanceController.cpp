/*
 * Runs a measuring loop that raises or lowers the quality level according to the share of slow
 * frames. The first loaded scene or SetIsActive(true) starts the loop through Restart. Each pass
 * reads the current settings, tracks frames against two targets for one period, and hands the
 * result to HandleTrackingData, which asks the performance service for a change. The number of
 * stable periods feeds back into the length of the next period and into the tolerance for a bad
 * one. A cancellation token tells a running loop to end.
 */
#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/configuration/IGameSettingsConfiguration.h"
#include "game/metagame/configuration/IQualitySettingsConfiguration.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/performance/PerformanceTracker.h"

#include <set>
#include <string>

namespace game {
namespace {

/// Measures one period after another, and asks for better or lower quality when needed. The longer the quality has been
/// right, the longer the periods get and the less a single bad one counts.
class DynamicPerformanceController final : public Implements<INeedInitialize, IDynamicPerformanceController> {
public:
    DynamicPerformanceController(SignalBus* signalBus, IPerformanceService* performanceService,
                                 IPerformanceTrackingMonitor* performanceTrackingMonitor,
                                 IGameSettingsConfiguration* gameSettingsConfiguration,
                                 IQualitySettingsConfiguration* qualitySettingsConfiguration,
                                 IGameFeaturesConfiguration* gameFeaturesConfiguration)
        : _signalBus(signalBus),
          _performanceService(performanceService),
          _performanceTrackingMonitor(performanceTrackingMonitor),
          _gameSettingsConfiguration(gameSettingsConfiguration),
          _qualitySettingsConfiguration(qualitySettingsConfiguration),
          _gameFeaturesConfiguration(gameFeaturesConfiguration) {}

    void Initialize() override {
        _lowTargetSlowFrameRation = TargetOf(QualityLevel::Low);  // read even if this is only switched on later
        _mediumTargetSlowFrameRation = TargetOf(QualityLevel::Medium);
        _highTargetSlowFrameRation = TargetOf(QualityLevel::High);
        // With the feature off no scene signal is awaited, yet SetIsActive(true) can still start
        // the loop.
        if (!_gameFeaturesConfiguration->IsDynamicPerformanceEnabled()) return;
        _sceneLoaded = _signalBus->Listen<SceneLoadedSignal>({this, &DynamicPerformanceController::SceneLoaded});
    }

    bool IsActive() const override { return _isActive; }
    void SetIsActive(bool isActive) override {
        // Asking for the present state does nothing, so a repeated true does not begin the warm-up
        // again.
        if (_isActive == isActive) return;
        if (isActive) {
            Restart();
        } else {
            _cts.Cancel();
            // The loop does not clear this flag when it ends, so it has to be done here.
            _isActive = false;
        }
    }

private:
    enum class PerformanceRequest { Nothing, Upgrade, Downgrade };
    static constexpr int TrustedPeriodsWithStablePerformance = 5;
    static constexpr float SceneWarmupDelay = 5;                // s
    static constexpr float DelayScaleForStablePerformance = 5;  // seconds for each stable period

    int TargetOf(QualityLevel level) const {
        return _qualitySettingsConfiguration->GetPerformanceSettings(level, {}).TargetSlowFrameRation;
    }
    void SceneLoaded() {
        // Only the first scene load starts the loop; later loads leave a running measurement
        // alone.
        _sceneLoaded.End();
        Restart();
    }
    void Restart() {
        // The old loop is cancelled before its source is replaced. Otherwise it would run on, and
        // two loops would start and stop the same tracker key.
        _cts.Cancel();
        _cts = CancellationSource();
        TrackAndUpdatePerformanceAsync(_cts.Token()).Forget();
    }

    Task<> TrackAndUpdatePerformanceAsync(CancellationToken cancellationToken) {
        _isActive = true;
        Log::Info("Dynamic performance: Initialization");
        // Frames of the first seconds are not measured. A cancel during this wait ends the task
        // before tracking begins.
        if (const bool isCancelled = co_await Quiet(Seconds{SceneWarmupDelay, cancellationToken})) co_return;
        Log::Info("Dynamic performance: Initialized");
        while (!cancellationToken.IsCancelled()) {
            // A copy, so that the result is judged by the limits that applied when the period
            // began.
            const PerformanceSettingsData settings = _performanceService->CurrentPerformanceSettings();
            // The first target yields SlowFrameRatio, which decides on a downgrade; this second
            // one yields SlowFrameRatio2, which decides on an upgrade.
            const int next = GetNextTarget(_performanceService->CurrentQualityLevel());
            _performanceTrackingMonitor->StartTracking(PerformanceTrackingMonitor::DynamicTracker,
                                                       settings.TargetSlowFrameRation, next);
            // With a base period of 15 s and 3 stable periods this gives 15 + 3 * 5 = 30 s.
            const float period =
                _gameSettingsConfiguration->PerformanceTrackingPeriod() +
                static_cast<float>(_periodsWithStablePerformanceAmount) * DelayScaleForStablePerformance;
            Say(Format("Dynamic performance: Start tracking {0}sec", period));
            co_await Quiet(Seconds{period, cancellationToken});
            HandleTrackingData(_performanceTrackingMonitor->StopTracking(PerformanceTrackingMonitor::DynamicTracker),
                               settings);
            // Lets the next pass begin on a later frame than the one in which the quality may have
            // changed.
            co_await Quiet(NextFrame{cancellationToken});
        }
    }
    /// The frame rate that the next better level requires.
    int GetNextTarget(QualityLevel level) const {
        switch (level) {
            case QualityLevel::ExtraLow:
                return _lowTargetSlowFrameRation;
            case QualityLevel::Low:
                return _mediumTargetSlowFrameRation;
            // High has no better level, so it is measured against its own target twice.
            case QualityLevel::Medium:
            case QualityLevel::High:
                return _highTargetSlowFrameRation;
        }
        throw NotImplementedError(Format("The QualityLevel {0} is not supported yet.", static_cast<int>(level)));
    }

    static PerformanceRequest GetNextStep(const PerformanceTrackingData& data,
                                          const PerformanceSettingsData& settings) {
        // The upgrade is checked first and wins if both conditions hold. With a lower limit of 0.1
        // and a threshold of 0.3, a second ratio of 0.05 upgrades; a second ratio of 0.2
        // downgrades if the first is 0.35, and changes nothing if the first is 0.3 or less.
        if (data.SlowFrameRatio2 < settings.SFRLowerLimit) return PerformanceRequest::Upgrade;
        if (data.SlowFrameRatio > settings.SFRThreshold) return PerformanceRequest::Downgrade;
        return PerformanceRequest::Nothing;
    }
    void HandleTrackingData(const PerformanceTrackingData& data, const PerformanceSettingsData& settings) {
        const PerformanceRequest request = GetNextStep(data, settings);
        if (request == PerformanceRequest::Nothing) {
            Say("Dynamic performance: Nothing");
            // Not capped here: 12 stable periods in a row add 60 s to the next one.
            ++_periodsWithStablePerformanceAmount;
            return;
        }
        const bool isUpgrade = request == PerformanceRequest::Upgrade;
        // Takes at least 6 stable periods, as 5 is not above the limit. The dismissed period
        // resets the count, so a second bad one right after it does lead to a downgrade request.
        // Upgrades are not held back.
        if (!isUpgrade && _periodsWithStablePerformanceAmount > TrustedPeriodsWithStablePerformance) {
            Log::Info("Dynamic performance: Downgrade dissmissed");
            _periodsWithStablePerformanceAmount = 0;
            return;
        }
        const bool isDone = isUpgrade ? _performanceService->TryUpgrade() : _performanceService->TryDowngrade();
        // A refused request keeps the count, so the next period is as long as this one and the
        // request can be repeated after it.
        if (isDone) {
            _periodsWithStablePerformanceAmount = 0;
            // Cleared before the line below, so that a successful change is logged even if the
            // same text was logged earlier.
            _told.clear();
        }
        Say(Format("Dynamic performance: {0} {1}", isUpgrade ? "Upgrade" : "Downgrade", isDone ? "success" : "failed"));
    }
    /// Logged once per quality: repeating the same lines every 15 s would bury everything else.
    void Say(const std::string& text) {
        // The whole text is the key, so a period of another length is logged as a new line.
        if (_told.insert(text).second) Log::Info(text);
    }

    SignalBus* _signalBus;
    Subscription _sceneLoaded;
    IPerformanceService* _performanceService;
    IPerformanceTrackingMonitor* _performanceTrackingMonitor;
    IGameSettingsConfiguration* _gameSettingsConfiguration;
    IQualitySettingsConfiguration* _qualitySettingsConfiguration;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    int _lowTargetSlowFrameRation = 0, _mediumTargetSlowFrameRation = 0, _highTargetSlowFrameRation = 0;
    int _periodsWithStablePerformanceAmount = 0;
    bool _isActive = false;
    std::set<std::string> _told;
    CancellationSource _cts;
};

}  // namespace

BINDING(DynamicPerformanceController) { builder.BindInterfacesTo<DynamicPerformanceController>(); }

}  // namespace game
