#pragma once
#include <optional>

#include "engine/base/Event.h"
#include "game/units/minds/sensors/UnitLocalSensor.h"
#include "game/units/npc/IEnemySensor.h"

namespace game {

class ICrimeStarsSystem;
class SignalBus;
struct NpcTakeDamageSignal;
struct Pursuit;

/// Knows whom the NPC is fighting, where he is, and whether it can see him.
class EnemySensor : public BaseUnitLocalSensor, public IEnemySensor {
public:
    static constexpr bool Injected = false;
    void Construct(ICrimeStarsSystem* crimeStarsSystem) { _crimeStarsSystem = crimeStarsSystem; }
    Event<IUnit*, IUnit*>& OnChangeEnemy() { return _onChangeEnemy; }  // old enemy, new enemy; nullptr: nobody
    bool HasEnemy() const { return _hasEnemy; }
    Vector3 EnemyPosition() const { return _enemyPosition; }
    IUnit* Enemy() const override { return _enemy.Get(); }
    bool HasLostEnemy() const { return _hasLostEnemy; }      // an enemy who was last seen …
    Vector3 EnemyLastSeenAt() const { return _lastSeenAt; }  // … here
    void Reset() override;

private:
    void OnInitialize() override;
    void OnUpdateSensor(float deltaTime) override;
    void SetEnemy(IUnit* enemy);
    void LetAimTurnToIt(bool isAllowed);
    const Pursuit* PursuitOf(const IUnit& enemy) const;
    bool HasLost(const IUnit& enemy, float distance);
    void CheckLineOfSight(const IUnit& enemy);
    bool IsInSight(const IUnit& enemy) const;

    Event<IUnit*, IUnit*> _onChangeEnemy;
    float updateLOSDlt = 0.05f;  // s
    float _losUpdateCooldown = 0;
    ICrimeStarsSystem* _crimeStarsSystem = nullptr;
    bool _hasEnemy = false, _isEnemyOnLos = false, _isEnemyDead = false;
    Ref<IUnit> _enemy;
    Vector3 _enemyPosition{0}, _lastSeenAt{0};
    bool _hasLostEnemy = false;
    std::optional<bool> _seen;  // the last check's result, reported at the next one
    bool _hasGoalToKillEnemy = false;

    DESCRIBED(EnemySensor)
};

/// Adds 1 for having an enemy, 1 if he has hurt the NPC, and 1 if he has hurt a teammate nearby.
class AggroSensor : public BaseUnitLocalSensor {
public:
    static constexpr bool Injected = false;
    void Construct(SignalBus* signalBus);
    Event<bool>& OnAggroChanged() { return _onAggroChanged; }  // whether it is angry enough to attack; on each change
    bool IsEnoughToAttack() const { return _aggroToAttackReached; }
    void Reset() override;

private:
    void OnInitialize() override;
    void Recalculate();
    void OnEnemyChanged(IUnit* previous, IUnit* now);
    void OnHealthSubtracted(int amount);
    void OnTeammateHurt(const NpcTakeDamageSignal& signal);

    Event<bool> _onAggroChanged;
    float teammateDamageDetectionRange = 15;  // m
    SignalBus* _signalBus = nullptr;
    Subscription _teammatesHurt;
    Ref<IUnit> _currentEnemy;
    float _aggro = 0, _damageAggro = 0, _damageTeammateAggro = 0;
    bool _aggroToAttackReached = false;
    bool _isSubscribed = false;

    DESCRIBED(AggroSensor)
};

/// Knows how dangerous things are for the NPC, from 0 to 1.
class ThreatSensor : public BaseUnitLocalSensor {
public:
    void Reset() override;

private:
    void OnInitialize() override;
    void OnUpdateSensor(float deltaTime) override;
    void OnHealthSubtracted(int amount);

    float increaseThreatSpeed = 0.03f;  // per second, while exposed to its enemy
    float decreaseThreatSpeed = 0.1f;   // per second, otherwise
    float _targetThreat = 0;
    float _currentThreat = 0;
    bool _isSubscribed = false;

    DESCRIBED(ThreatSensor)
};

}  // namespace game
