#include <utility>

#include "engine/base/Geometry.h"
#include "engine/container/Implements.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/missions/entities/MissionEntities.h"
#include "game/activities/missions/failStageListeners/FailStageListenerConfigs.h"
#include "game/activities/missions/stages/parts/MissionCar.h"
#include "game/activities/revival/IReviveCharacterService.h"
#include "game/common/AssertUtils.h"
#include "game/common/SignalBus.h"
#include "game/units/IUnit.h"
#include "game/units/UnitDeathSignal.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"
#include "game/vehicles/damage/VehicleDestroyableObject.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

PlayerMovedAwayFailStageListenerConfig::PlayerMovedAwayFailStageListenerConfig(Vector3 targetPosition,
                                                                               float warningDistance,
                                                                               float failDistance)
    : TargetPosition(targetPosition),
      WarningDistanceSqr(warningDistance * warningDistance),
      FailDistanceSqr(failDistance * failDistance) {
    AssertUtils::Less(WarningDistanceSqr, "warningDistanceSqr", FailDistanceSqr, "failDistanceSqr");
}

namespace {

/// Stores whether the stage is lost, and why.
class FailStageListener : public Implements<IFailMissionStageListener> {
public:
    Event<>& OnFailStateChanged() override { return _onFailStateChanged; }
    bool IsFailed() const override { return _isFailed; }
    bool IsPossibleContinue() const override { return false; }
    std::vector<FailMissionStageReason> GetFailReasons() const override {
        return _isFailed ? std::vector{_reason} : std::vector<FailMissionStageReason>{};
    }
    Task<bool> OnStageContinueResponseAsync(CancellationToken /*cancellationToken*/) override { co_return false; }

protected:
    explicit FailStageListener(FailMissionStageReason reason) : _reason(reason) {}
    void SetIsFailed(bool isFailed) {
        _isFailed = isFailed;
        _onFailStateChanged();
    }
    void ForgetFailure() { _isFailed = false; }

private:
    FailMissionStageReason _reason;
    bool _isFailed = false;
    Event<> _onFailStateChanged;
};

class EmptyFailStageListener final : public FailStageListener {
public:
    explicit EmptyFailStageListener(const EmptyFailStageListenerConfig& /*config*/)
        : FailStageListener(FailMissionStageReason::Restart) {}
    bool IsPossibleContinue() const override { return true; }
    Task<bool> OnStageContinueResponseAsync(CancellationToken /*cancellationToken*/) override { co_return true; }
    void StartCheckFailStatus() override {}
    void StopCheckFailStatus() override {}
};

class PlayerDeathFailStageListener final : public FailStageListener {
public:
    PlayerDeathFailStageListener(const PlayerDeathFailStageListenerConfig& /*config*/, SignalBus* signalBus,
                                 IReviveCharacterService* reviveCharacterService, IPlayerProvider* playerProvider)
        : FailStageListener(FailMissionStageReason::PlayerDead),
          _signalBus(signalBus),
          _reviveCharacterService(reviveCharacterService),
          _playerProvider(playerProvider) {}
    Task<bool> OnStageContinueResponseAsync(CancellationToken cancellationToken) override {
        const bool isRevived = co_await _reviveCharacterService->TryRespawnAsync(cancellationToken);
        if (isRevived) ForgetFailure();
        co_return isRevived;
    }
    void StartCheckFailStatus() override {
        if (std::exchange(_isChecking, true)) return;
        _deaths = _signalBus->Listen<UnitDeathSignal>({this, &PlayerDeathFailStageListener::OnPlayerDead});
        // He may have been shot while the mission was being prepared, and nothing else would revive him.
        if (_playerProvider->IsPlayerExist() && _playerProvider->Player()->State()->IsDead()) SetIsFailed(true);
    }
    void StopCheckFailStatus() override {
        _isChecking = false;
        _deaths.End();
    }

private:
    void OnPlayerDead(const UnitDeathSignal& signal) {
        if (signal.Unit->IsPlayer()) SetIsFailed(true);
    }

    SignalBus* _signalBus;
    IReviveCharacterService* _reviveCharacterService;
    IPlayerProvider* _playerProvider;
    Subscription _deaths;
    bool _isChecking = false;
};

class DestroyCarFailStageListener final : public FailStageListener {
public:
    explicit DestroyCarFailStageListener(const DestroyCarFailStageListenerConfig& config)
        : FailStageListener(FailMissionStageReason::VehicleDestroyed),
          _vehicleDestroyable(config.CarMissionEntity->Entity()->Get<VehicleDestroyableObject>()),
          _seats(MissionCar::VehicleOf(*config.CarMissionEntity)->VehicleSeatSystem()) {
        SpareUntilBoarded();
    }
    void StartCheckFailStatus() override {
        SpareUntilBoarded();
        _destruction =
            _vehicleDestroyable->OnHandleDestroy().Subscribe({this, &DestroyCarFailStageListener::OnVehicleDestroyed});
        ForgetFailure();
        if (_vehicleDestroyable->IsDestroyed()) SetIsFailed(true);
    }
    void StopCheckFailStatus() override {
        _destruction.End();
        _boarding.End();
        if (_vehicleDestroyable) _vehicleDestroyable->SetIsSparedByTornados(false);
    }

private:
    /// Tornados spare the car until the player has been in it, as he couldn't prevent its loss before.
    void SpareUntilBoarded() {
        _vehicleDestroyable->SetIsSparedByTornados(!_seats->HasDriver());
        _boarding = _seats->OnDriverSat().Subscribe(
            {this, [this](bool) { _vehicleDestroyable->SetIsSparedByTornados(false); }});
    }
    void OnVehicleDestroyed() { SetIsFailed(true); }

    Ref<VehicleDestroyableObject> _vehicleDestroyable;
    IVehicleSeatSystem* _seats;
    Subscription _destruction, _boarding;
};

class PlayerMovedAwayFailStageListener final : public FailStageListener {
public:
    PlayerMovedAwayFailStageListener(const PlayerMovedAwayFailStageListenerConfig& config,
                                     IPlayerProvider* playerProvider)
        : FailStageListener(FailMissionStageReason::PlayerMovedAway),
          _config(config),
          _playerProvider(playerProvider) {}
    void StartCheckFailStatus() override {
        _stageLoop.Stop();
        _stageLoop = StageLoop();
        _stageLoop.Start(*this);
    }
    void StopCheckFailStatus() override { _stageLoop.Stop(); }

private:
    Routine StageLoop() {
        for (;; co_await NextFrame{}) {
            const Vector3 away = _playerProvider->Player()->Body()->Position() - _config.TargetPosition;
            const bool isFailed = SquaredLength(away) > _config.FailDistanceSqr;
            if (isFailed != IsFailed()) SetIsFailed(isFailed);
        }
    }

    PlayerMovedAwayFailStageListenerConfig _config;
    IPlayerProvider* _playerProvider;
    Routine _stageLoop;
};

/// Fails when the stage itself reports it.
class GenericFailStageListener final : public FailStageListener {
public:
    explicit GenericFailStageListener(const GenericFailStageListenerConfig& config)
        : FailStageListener(FailMissionStageReason::Restart), _stateProvider(config.StateProvider) {}
    std::vector<FailMissionStageReason> GetFailReasons() const override { return _stateProvider->FailReasons(); }
    void StartCheckFailStatus() override {
        _changes = _stateProvider->OnStageStateChanged().Subscribe({this, &GenericFailStageListener::ChangeState});
        ChangeState();
    }
    void StopCheckFailStatus() override { _changes.End(); }

private:
    void ChangeState() { SetIsFailed(_stateProvider->IsFailed()); }

    IChangeStageStateProvider* _stateProvider;
    Subscription _changes;
};

class TimeFailStageListener final : public FailStageListener {
public:
    explicit TimeFailStageListener(const TimeFailStageListenerConfig& config)
        : FailStageListener(FailMissionStageReason::TimeLeft), _duration(config.Duration) {}
    void StartCheckFailStatus() override {
        _waitRoutine.Stop();
        _waitRoutine = Wait();
        _waitRoutine.Start(*this);
    }
    void StopCheckFailStatus() override { _waitRoutine.Stop(); }

private:
    Routine Wait() {
        co_await Seconds{_duration};
        SetIsFailed(true);
    }

    float _duration;
    Routine _waitRoutine;
};

class PredicateFailStageListener final : public FailStageListener {
public:
    explicit PredicateFailStageListener(const PredicateFailStageListenerConfig& config)
        : FailStageListener(config.FailReason), _predicate(config.Predicate) {}
    void StartCheckFailStatus() override {
        if (_waitRoutine.IsRunning()) return;
        _waitRoutine = Tick();
        _waitRoutine.Start(*this);
    }
    void StopCheckFailStatus() override { _waitRoutine.Stop(); }

private:
    Routine Tick() {
        for (;; co_await NextFrame{}) {
            if (_predicate()) SetIsFailed(true);
        }
    }

    std::function<bool()> _predicate;
    Routine _waitRoutine;
};

const FailStageListeners::Kind<EmptyFailStageListenerConfig, EmptyFailStageListener> s_empty;
const FailStageListeners::Kind<PlayerDeathFailStageListenerConfig, PlayerDeathFailStageListener> s_playerDeath;
const FailStageListeners::Kind<DestroyCarFailStageListenerConfig, DestroyCarFailStageListener> s_destroyCar;
const FailStageListeners::Kind<PlayerMovedAwayFailStageListenerConfig, PlayerMovedAwayFailStageListener> s_movedAway;
const FailStageListeners::Kind<GenericFailStageListenerConfig, GenericFailStageListener> s_generic;
const FailStageListeners::Kind<TimeFailStageListenerConfig, TimeFailStageListener> s_time;
const FailStageListeners::Kind<PredicateFailStageListenerConfig, PredicateFailStageListener> s_predicate;

}  // namespace
}  // namespace game
