/*
 * Turns the status signals of encounters into analytics events. Activation sends no event and only
 * starts the frame rate tracking; acceptance, skipping, failure and completion each send one. A
 * failure or completion also stops the tracking and adds its results to the event. Initialize has
 * to run before an encounter activates, or the start of its tracking is missed.
 */
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/progress/IEncounterProgressService.h"
#include "game/performance/IPerformanceTrackingMonitor.h"
#include "game/performance/PerformanceTrackerUtility.h"

namespace game {
namespace {

// Starting and stopping must use the same name, since it is what links the two calls.
const std::string EncounterTracker = "EncounterMissionTracker";

/// Reports how encounters end, and the frame rate during them.
class EncounterMissionAnalyticController final : public Implements<IInitializable> {
public:
    EncounterMissionAnalyticController(SignalBus* signalBus, IEncounterProgressService* encounterProgressService,
                                       IPerformanceTrackingMonitor* performanceTrackingMonitor)
        : _signalBus(signalBus),
          _encounterProgressService(encounterProgressService),
          _performanceTrackingMonitor(performanceTrackingMonitor) {}
    void Initialize() override {
        _encounters =
            _signalBus->Listen<EncounterAnalyticSignal>({this, &EncounterMissionAnalyticController::SendAnalytic});
    }

private:
    void SendAnalytic(const EncounterAnalyticSignal& signal) {
        switch (signal.Status) {
            case EncounterAnalyticStatus::Initialize:
                return;
            case EncounterAnalyticStatus::ActiveByTimer:
                return _performanceTrackingMonitor->StartTracking(EncounterTracker, 30, 26);
            case EncounterAnalyticStatus::Accept:
                return Send("EncounterAccepted", signal, nullptr, false);
            case EncounterAnalyticStatus::SkipByDistance:
                return Send("EncounterSkipped", signal, "Distance", false);
            case EncounterAnalyticStatus::FailByDistance:
                // The four failures share an event name and differ only in their Reason.
                return Send("EncounterFailed", signal, "Distance", true);
            case EncounterAnalyticStatus::FailByDeath:
                return Send("EncounterFailed", signal, "Death", true);
            case EncounterAnalyticStatus::FailByCampaignMissionConflict:
                return Send("EncounterFailed", signal, "CampaignMissionConflict", true);
            case EncounterAnalyticStatus::FailByRestart:
                return Send("EncounterFailed", signal, "Restart", true);
            case EncounterAnalyticStatus::Complete:
                return Send("EncounterCompleted", signal, nullptr, true);
        }
    }
    void Send(const char* event, const EncounterAnalyticSignal& signal, const char* reason, bool isOver) {
        EventData args;
        args["MissionName"] = signal.MissionId.Text();
        // Taken from the service when the signal is handled, not from the signal itself, so the
        // service must still hold this encounter's activation at that moment.
        args["ActivationId"] = _encounterProgressService->CurrentEncounterActivationId();
        args["Duration"] = signal.DurationMs;
        // Acceptance and completion pass null, so their events have no Reason key at all.
        if (reason != nullptr) args["Reason"] = reason;
        // Has to come before args is moved into the event. Acceptance passes false because the
        // encounter goes on and its frame rate is still being measured.
        if (isOver) PerformanceTrackerUtility::AddTo(_performanceTrackingMonitor->StopTracking(EncounterTracker), args);
        Analytics::SendAdjustEvent(event, std::move(args));
    }

    SignalBus* _signalBus;
    Subscription _encounters;
    IEncounterProgressService* _encounterProgressService;
    IPerformanceTrackingMonitor* _performanceTrackingMonitor;
};

}  // namespace

BINDING(EncounterMissionAnalyticController) { builder.BindInterfacesTo<EncounterMissionAnalyticController>(); }

}  // namespace game
