#pragma once
#include "engine/base/Event.h"
#include "engine/base/Subscription.h"
#include "game/units/minds/sensors/CrimeType.h"
#include "game/units/minds/sensors/UnitLocalSensor.h"
#include "game/units/npc/IConfidenceSensor.h"
#include "game/units/npc/configurations/NpcParametersConfig.h"

namespace game {

class ICoroutineContainer;
class ICrimeRepository;
class INpcProvider;
class IUnitFactory;
class IVehicle;
class SignalBus;

/// Notices crimes, and remembers them for a while. Citizens also keep away from gangsters who are armed or fighting,
/// whether or not the police would count that as a crime.
class CrimeSensor : public BaseUnitLocalSensor {
public:
    static constexpr bool Injected = false;
    void Construct(ICrimeRepository* crimeRepository, INpcProvider* npcProvider) {
        _crimeRepository = crimeRepository;
        _npcProvider = npcProvider;
    }
    Event<bool, const CrimeStatus&>& OnCrimeStatusChanged() { return _onCrimeStatusChanged; }  // on every check
    bool HasCrimeAround() const { return _hasCrimeAround; }
    bool IsUnderFire() const { return _isUnderFire; }  // or near it
    void ForgetUntilWorse();  // it has looked into the crime, so it ignores it unless it gets worse
    void Reset() override;

private:
    float UpdateDelay() const override { return 0.35f; }
    void OnInitialize() override { Reset(); }
    void OnUpdateSensor(float deltaTime) override;
    CrimeStatus GangstersAround() const;
    CrimeStatus LostCriminal() const;

    Event<bool, const CrimeStatus&> _onCrimeStatusChanged;
    Vector2 forgetCrimeDelayRange{4, 8};  // s, minimum and maximum
    ICrimeRepository* _crimeRepository = nullptr;
    INpcProvider* _npcProvider = nullptr;
    float _forgetCrimeDelay = 0;
    float _forgetAboutCrimeTime = 0;  // game time
    float _severity = 0, _knownSeverity = 0;
    bool _hasCrimeAround = false, _isUnderFire = false;

    DESCRIBED(CrimeSensor)
};

/// Notices the player's car coming at a citizen, for some of them too late.
class CarSensor : public BaseUnitLocalSensor {
public:
    static constexpr bool Injected = false;
    void Construct(SignalBus* signalBus, IUnitFactory* unitFactory) {
        _signalBus = signalBus;
        _unitFactory = unitFactory;
    }
    Vector3 WayOut() const { return _wayOut; }  // of the car's way, with length 1
    void Reset() override;

private:
    float UpdateDelay() const override { return 0.1f; }
    void OnInitialize() override { Reset(); }
    void OnUpdateSensor(float deltaTime) override;
    IVehicle* FastCar() const;  // the player's, if it can hurt somebody

    SignalBus* _signalBus = nullptr;
    IUnitFactory* _unitFactory = nullptr;
    bool _isInWay = false;
    Vector3 _wayOut{0};
    float _isSafeFrom = 0;  // game time

    DESCRIBED(CarSensor)
};

struct CourageToCrime {
    CourageLevel Courage = CourageLevel::Unset;
    std::vector<game::CrimeType> CrimeType;  // any of these is too much

    DESCRIBED(CourageToCrime)
};

/// Knows whether a citizen dares to do anything other than run.
class ConfidenceSensor : public BaseUnitLocalSensor, public IConfidenceSensor {
public:
    Event<bool>& OnConfidenceChanged() { return _onConfidenceChanged; }
    bool HasConfidence() const override { return _hasConfidence; }
    void Reset() override;

private:
    float UpdateDelay() const override { return 10000; }  // updated by events instead
    void OnInitialize() override;
    void OnUpdateSensor(float deltaTime) override { static_cast<void>(deltaTime); }
    void OnCrimeStatusChanged(bool hasCrime, const CrimeStatus& status);
    bool IsTooMuch(const CrimeStatus& status) const;
    Routine RestoreConfidence(float delay);

    Event<bool> _onConfidenceChanged;
    std::vector<CourageToCrime> InstantLoseConfidence;
    float restoreConfidenceDelay = 10;  // s
    bool _hasCrime = false;
    bool _hasConfidence = false;
    bool _isSubscribed = false;
    Routine _restoreCourageRoutine;

    DESCRIBED(ConfidenceSensor)
};

/// Knows whom the NPC follows and, for citizens looking for a leader, the player.
class LeaderSensor : public BaseUnitLocalSensor {
public:
    static constexpr bool Injected = false;
    void Construct(IUnitFactory* unitFactory);
    Event<IUnit*, IUnit*>& OnChangeLeader() { return _onChangeLeader; }  // old leader, new leader
    bool HasLeader() const { return _hasLeader; }
    IUnit* Leader() const { return _leader.Get(); }
    void Reset() override;

private:
    void OnInitialize() override;
    void OnUpdateSensor(float deltaTime) override;
    void OnConfidenceChanged(bool hasConfidence);
    void UpdateLeader(IUnit* leader);
    void SetLeader(IUnit* leader);
    void OfferLeader(IUnit* unit);
    bool IsClose(const IUnit& unit) const;

    Event<IUnit*, IUnit*> _onChangeLeader;
    Vector2 LeaderSearchDelay{5, 20};  // s, minimum and maximum
    IUnitFactory* _unitFactory = nullptr;
    bool _hasLeader = false, _hasPotentialLeader = false, _isLeaderDead = false;
    Ref<IUnit> _leader, _potentialLeader;
    bool _hasGoalToInteractWithLeader = false;
    float _leaderSearchTime = 0;  // game time
    Subscriptions _disposableBag;

    DESCRIBED(LeaderSensor)
};

}  // namespace game
