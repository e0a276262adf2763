/*
 * Picks an encounter within set distances of a position, builds it around its mission and judges
 * it by how far the player is from its centre. The tick loop activates it and starts the mission,
 * then judges once a frame until it is neither active nor accepted. Distances, success and outside
 * callers alike change the state through SetAnalyticStatus, which updates the goal and fires the
 * signals. Mission events only leave state behind: a finished sub-stage raises the goal's count,
 * and a response sets a flag for the next judgement.
 */
#include <algorithm>
#include <limits>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/base/Owned.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "game/activities/encounters/EncountersConfigurations.h"
#include "game/activities/encounters/IEncounterInstance.h"
#include "game/activities/missions/IMissionWrapper.h"
#include "game/activities/missions/configurations/MissionPointProvider.h"
#include "game/activities/missions/stages/CollectObjectsOnFootStage.h"
#include "game/activities/missions/stages/KillEnemiesListStage.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/signals/Signals.h"
#include "game/metagame/progress/IEncounterMissionConfiguration.h"
#include "game/ui/services/IProgressBarPopupController.h"
#include "game/ui/services/ProgressBarPopupConfiguration.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

// Four fail values become one Fail, so the reason survives only in the analytic status. A value
// without a case reaches the throw; SetAnalyticStatus converts before it changes anything, so the
// encounter then stays as it was.
EncounterStatus ToEncounterStatus(EncounterAnalyticStatus status) {
    switch (status) {
        case EncounterAnalyticStatus::Initialize:
            return EncounterStatus::Initialize;
        case EncounterAnalyticStatus::ActiveByTimer:
            return EncounterStatus::Active;
        case EncounterAnalyticStatus::Accept:
            return EncounterStatus::Accept;
        case EncounterAnalyticStatus::SkipByDistance:
            return EncounterStatus::Skip;
        case EncounterAnalyticStatus::FailByDistance:
        case EncounterAnalyticStatus::FailByDeath:
        case EncounterAnalyticStatus::FailByCampaignMissionConflict:
        case EncounterAnalyticStatus::FailByRestart:
            return EncounterStatus::Fail;
        case EncounterAnalyticStatus::Complete:
            return EncounterStatus::Complete;
    }
    throw NotImplementedError("Can't convert EncounterAnalyticStatus " + std::to_string(static_cast<int>(status)) +
                              " to EncounterStatus");
}

/// The number of people to beat, or of things to find.
int TasksOf(const MissionConfig& mission) {
    int tasks = 0;
    // Stages of other kinds add nothing. One stage with 3 enemies and one with 2 objects give 5; a
    // total of 0 keeps the goal hidden.
    for (const auto& stage : mission.Stages) {
        if (const auto* fight = dynamic_cast<const KillEnemiesListStageConfig*>(stage.get())) {
            tasks += static_cast<int>(fight->EnemySet.Items().size());
        } else if (const auto* search = dynamic_cast<const CollectObjectsOnFootStageConfig*>(stage.get())) {
            tasks += static_cast<int>(search->CollectableObjects.size());
        }
    }
    return tasks;
}

/// Shows the goal and its progress to a player who comes to help. A nearby outpost or challenge has priority for the
/// bar.
class EncounterGoal final : public Lifetime {
public:
    EncounterGoal(const MissionConfig& mission, IProgressBarPopupController& bar, ProgressBarPopupConfig config)
        : _bar(bar), _config(config), _tasks(TasksOf(mission)) {
        // The first stage's text heads the bar for the whole mission. Without stages the
        // configured header stays.
        if (!mission.Stages.empty()) _config.headerText = mission.Stages.front()->MainGoalLocalizationId;
    }
    ~EncounterGoal() { Hide(); }
    void Show() {
        // With no tasks Update would divide by zero. A bar already shown is left alone, be it
        // another activity's or an encounter's, so Show can be called each frame and succeeds once
        // the bar is free.
        if (_tasks == 0 || _bar.ShownFor()) return;
        Update();
        _bar.Show(_config, GameplayActivityType::Encounter);
    }
    void Hide() {
        if (IsShown()) _bar.Hide();
    }
    void OnTaskDone(const SubStageAnalyticData& /*task*/) {
        // Counts even while the bar is hidden, so the next Show has the right number. The cap
        // holds the total: with 3 tasks, a fourth call still gives 3/3.
        _done = std::min(_done + 1, _tasks);
        if (IsShown()) Update();
    }

private:
    bool IsShown() const { return _bar.ShownFor() == GameplayActivityType::Encounter; }
    void Update() {
        _bar.SetProgress(static_cast<float>(_done) / static_cast<float>(_tasks));
        _bar.SetProgressText(Format("{0}/{1}", _done, _tasks));
    }

    IProgressBarPopupController& _bar;
    ProgressBarPopupConfig _config;
    int _done = 0, _tasks;
};

// Becomes active a frame after construction, then accepted when the player comes close, or skipped
// if he goes too far away first. From then on, distance can fail it and the mission's success
// completes it. A shared_ptr must own it, since the loop calls shared_from_this.
class EncounterInstance final : public Implements<IEncounterInstance>,
                                public std::enable_shared_from_this<EncounterInstance> {
public:
    EncounterInstance(const EncounterDatabaseEntry& entry, std::shared_ptr<IMissionWrapper> missionWrapper,
                      const MissionPointConfig& missionCenterPoint, const IEncounterMissionConfiguration& configuration,
                      SignalBus* signalBus, IPlayerProvider* playerProvider, Owned<EncounterGoal> goal)
        : _entry(entry),
          _missionWrapper(std::move(missionWrapper)),
          _missionCenterPoint(missionCenterPoint),
          _signalBus(signalBus),
          _playerProvider(playerProvider),
          _acceptanceDistance(configuration.EncounterAcceptanceDistance()),
          _skipDistance(configuration.EncounterSkipDistance()),
          _failDistance(configuration.EncounterFailDistance()),
          _goal(std::move(goal)) {
        _missionWrapper->OnSubStageComplete().Add({_goal.get(), &EncounterGoal::OnTaskDone});
        _missionWrapper->OnResponseHandled().Add({this, &EncounterInstance::OnResponse});
        // The loop can start in the constructor because it first waits a frame: shared_from_this
        // works only once a shared_ptr owns the object.
        TickAsync(_ticks.Token()).Forget();
    }

    const MissionId& Id() const override { return _missionWrapper->Id(); }
    EncounterStatus Status() const override { return _status; }
    EncounterAnalyticStatus AnalyticStatus() const override { return _analyticStatus; }
    const MissionPointConfig& MissionCenterPoint() const override { return _missionCenterPoint; }
    const std::vector<std::shared_ptr<IContent>>& GetReward() const override { return _entry.Reward; }
    void Complete() override { SetAnalyticStatus(EncounterAnalyticStatus::Complete); }
    Task<> Clear(MissionClearReason reason) override {
        _ticks.Cancel();
        _goal->Hide();
        return _missionWrapper->ClearAsync(reason);
    }

    void SetAnalyticStatus(EncounterAnalyticStatus analyticStatus) override {
        // Relies on the order of EncounterStatus, where values after Accept count as ends. If the
        // mission succeeds just as the player passes the fail distance, FailByDistance is set
        // first and the Complete that follows is dropped here.
        if (analyticStatus == _analyticStatus || _status > EncounterStatus::Accept) return;  // it ends only once
        const EncounterStatus status = ToEncounterStatus(analyticStatus);
        status == EncounterStatus::Accept ? _goal->Show() : _goal->Hide();
        if (std::exchange(_status, status) != status) _signalBus->Fire(EncounterStatusChangedSignal{status});
        _analyticStatus = analyticStatus;
        _signalBus->Fire(EncounterAnalyticSignal{analyticStatus, MillisecondsFromActivation(), Id()});
    }

private:
    int MillisecondsFromActivation() const {
        // Zero means not yet activated. Activated at 100 s and accepted at 112.5 s gives 12500.
        return _activateTime > 0 ? static_cast<int>((Clock::RealTime() - _activateTime) * 1000) : 0;
    }

    Task<> TickAsync(CancellationToken token) {
        co_await NextFrame{token};
        // Fired while _activateTime is still 0, so the activation signal reports a duration of 0.
        SetAnalyticStatus(EncounterAnalyticStatus::ActiveByTimer);
        _activateTime = Clock::RealTime();
        // The mission runs from activation on, before the player accepts, and the loop doesn't
        // wait for it.
        _missionWrapper->RestartAsync().Forget();
        for (bool isOpen = true; isOpen;) {
            co_await NextFrame{token};
            const std::shared_ptr<EncounterInstance> self = shared_from_this();  // its end may release the encounter
            Judge(Distance(_playerProvider->Player()->Body()->Position(), _missionCenterPoint.Position()));
            // Kept in a local because self is released before the loop's condition is checked;
            // reading _status there could touch a destroyed object.
            isOpen = _status == EncounterStatus::Active || _status == EncounterStatus::Accept;
        }
    }
    void Judge(float distance) {
        // With an acceptance distance of 40 and a skip distance of 200, 40 m accepts, 120 m
        // changes nothing and 200 m skips. Failure and success are looked at from the frame after
        // acceptance.
        if (_status == EncounterStatus::Active) {
            if (distance <= _acceptanceDistance) SetAnalyticStatus(EncounterAnalyticStatus::Accept);
            if (distance >= _skipDistance) SetAnalyticStatus(EncounterAnalyticStatus::SkipByDistance);
        } else if (_status == EncounterStatus::Accept) {
            ShowGoal(distance);
            if (distance >= _failDistance) SetAnalyticStatus(EncounterAnalyticStatus::FailByDistance);
            // If the mission is won before acceptance, the flag waits and the encounter can
            // complete a frame after Accept.
            if (_isMissionCompleted) Complete();
        }
    }
    /// If he drives on, the goal is hidden, though he can still come back.
    void ShowGoal(float distance) {
        constexpr float Margin = 15;  // m
        // Between the two limits the bar stays as it was, so it doesn't flicker at the edge. With
        // acceptance at 40 m, it shows up to 40 and hides beyond 55.
        if (distance <= _acceptanceDistance) _goal->Show();
        if (distance > _acceptanceDistance + Margin) _goal->Hide();
    }
    void OnResponse(const MissionResponse& response) {
        // Only noted here; Judge acts on it in the loop, where self keeps the object alive. A
        // later response without success clears the flag.
        _isMissionCompleted = response.Status == MissionStatus::CompleteWithSuccess;
    }

    // The entry and the centre point are held by reference, so both must outlive the encounter.
    const EncounterDatabaseEntry& _entry;
    std::shared_ptr<IMissionWrapper> _missionWrapper;
    const MissionPointConfig& _missionCenterPoint;
    SignalBus* _signalBus;
    IPlayerProvider* _playerProvider;
    float _acceptanceDistance, _skipDistance, _failDistance;  // m
    Owned<EncounterGoal> _goal;
    EncounterStatus _status = EncounterStatus::Initialize;
    EncounterAnalyticStatus _analyticStatus = EncounterAnalyticStatus::Initialize;
    float _activateTime = 0;
    bool _isMissionCompleted = false;
    CancellationSource _ticks;
};

class EncounterInstanceFactory final : public Implements<IEncounterInstanceFactory> {
public:
    EncounterInstanceFactory(IMissionWrapperFactory* missionWrapperFactory, SignalBus* signalBus,
                             IEncounterMissionConfiguration* configuration,
                             EncountersConfigurations* encountersConfigurationSet, IPlayerProvider* playerProvider,
                             IProgressBarPopupController* progressBar, IProgressBarPopupConfig* progressBarConfig)
        : _missionWrapperFactory(missionWrapperFactory),
          _signalBus(signalBus),
          _configuration(configuration),
          _databasePointProvider(&encountersConfigurationSet->GetAllPositions()),
          _playerProvider(playerProvider),
          _progressBar(progressBar),
          _progressBarConfig(progressBarConfig) {}
    Task<std::shared_ptr<IEncounterInstance>> SpawnAsync(const EncounterDatabaseEntry* entry) override {
        const MissionConfig& mission = AssertUtils::NotNull(entry->MissionConfig, "MissionConfig");
        TaskSource<std::shared_ptr<IEncounterInstance>> result;
        // Everything is built before the return, so the task is already finished. Each encounter
        // gets its own goal, but all goals share one bar.
        result.TrySetResult(MakeShared<EncounterInstance>(
            *entry, _missionWrapperFactory->CreateEncounterMission(mission),
            _databasePointProvider.Get(entry->MissionCenterPointId), *_configuration, _signalBus, _playerProvider,
            MakeOwned<EncounterGoal>(mission, *_progressBar,
                                     _progressBarConfig->Get(GameplayActivityType::Encounter))));
        return result.GetTask();
    }

private:
    IMissionWrapperFactory* _missionWrapperFactory;
    SignalBus* _signalBus;
    IEncounterMissionConfiguration* _configuration;
    MissionPointProvider _databasePointProvider;
    IPlayerProvider* _playerProvider;
    IProgressBarPopupController* _progressBar;
    IProgressBarPopupConfig* _progressBarConfig;
};

class ClosestEncounterProvider final : public Implements<IClosestEncounterProvider> {
public:
    ClosestEncounterProvider(EncountersConfigurations* encountersConfigurationSet,
                             IEncounterMissionConfiguration* encounterMissionConfiguration)
        : _encountersConfigurationSet(encountersConfigurationSet),
          _encounterMissionConfiguration(encounterMissionConfiguration) {}
    const EncounterDatabaseEntry* TryFindClosestEncounter(Vector3 position) const override {
        const float nearest = _encounterMissionConfiguration->MinEncounterAppearanceDistance();
        const float farthest = _encounterMissionConfiguration->MaxEncounterAppearanceDistance();
        const EncounterDatabaseEntry* closest = nullptr;
        float closestSquared = std::numeric_limits<float>::max();
        for (const EncounterDatabaseEntry& entry : _encountersConfigurationSet->GetAllEncounters()) {
            const MissionPointConfig* point =
                _encountersConfigurationSet->GetPositionConfig(entry.MissionCenterPointId);
            if (point == nullptr) continue;  // a mistake in one entry mustn't affect the others
            const float squared = SquaredLength(point->Position() - position);
            // Squares are compared to spare a root. With limits of 50 and 200 and entries at 30,
            // 120 and 90 m, 30 is too near, 120 is taken and 90 replaces it. At equal distances
            // the first entry stays.
            if (squared < nearest * nearest || squared > farthest * farthest || squared >= closestSquared) continue;
            closestSquared = squared;
            // Points into the configuration's own list, so it holds only while that list is
            // unchanged. It stays null if no entry is within the limits.
            closest = &entry;
        }
        return closest;
    }

private:
    EncountersConfigurations* _encountersConfigurationSet;
    IEncounterMissionConfiguration* _encounterMissionConfiguration;
};

}  // namespace

BINDING(EncounterInstanceFactory) { builder.BindInterfacesTo<EncounterInstanceFactory>(); }
BINDING(ClosestEncounterProvider) { builder.BindInterfacesTo<ClosestEncounterProvider>(); }

}  // namespace game
