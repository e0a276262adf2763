#include "game/units/minds/sensors/EnemySensors.h"

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/common/SignalBus.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/common/signals/Signals.h"
#include "game/units/IDamagable.h"
#include "game/units/IDamagableMemory.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/IEnemyProvider.h"
#include "game/units/minds/configurations/UnitAgentConfig.h"
#include "game/units/minds/sensors/CitySensors.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/state/IUnitState.h"
#include "game/units/stats/HealthSystem.h"
#include "game/vehicles/IVehicle.h"

namespace game {

/// How well officers can follow a wanted man on foot.
struct Pursuit {
    float Sight;  // m; within this distance, officers who see him recognise him
    float Trail;  // s; after losing sight of him, they still know where he is for this long
};

DESCRIBE_DERIVED(EnemySensor, UnitComponent, updateLOSDlt)
DESCRIBE_DERIVED(AggroSensor, UnitComponent, teammateDamageDetectionRange)
DESCRIBE_DERIVED(ThreatSensor, UnitComponent, increaseThreatSpeed, decreaseThreatSpeed)

namespace {

constexpr std::array<Pursuit, 5> Pursuits{{{22, 5}, {30, 7}, {50, 12}, {66, 16}, {66, 20}}};  // by wanted stars
constexpr float MeetingDistance = 30;  // m between an officer and a driver who must have noticed him
constexpr float FartherWhenHit = 2;    // times farther; somebody shot from a distance looks in that direction

bool WasHitBy(const IUnit& unit, const IUnit& enemy) {
    const auto* damagable = dynamic_cast<const IDamagable*>(&unit);
    return damagable != nullptr && damagable->DamagableMemory()->IsAttackedBy(&enemy);
}

const RigidBody* CarOf(const IUnit& unit) {
    const IVehicle* vehicle = unit.State()->InVehicle() ? unit.State()->CurrentVehicle() : nullptr;
    return vehicle == nullptr ? nullptr : vehicle->Rigidbody();
}

}  // namespace

// ---- its enemy

void EnemySensor::OnInitialize() {
    const auto wantsToKill = [](const auto& goal) {
        return goal->GoalState().Is(Keys::IsEnemyDead, true) || goal->GoalState().Is(Keys::ExplodeNearEnemy, true);
    };
    _hasGoalToKillEnemy = std::any_of(Agent->GoalSet().begin(), Agent->GoalSet().end(), wantsToKill);
    _hasEnemy = _isEnemyOnLos = _isEnemyDead = _hasLostEnemy = false;
    _lastSeenAt = Vector3{0};
    Set(Keys::HasEnemy, false);
    Set(Keys::IsEnemyOnLOS, false);
    Set(Keys::DistanceToEnemy, 0);
    Set(Keys::EnemyPosition, Vector3{0});
    Set(Keys::IsEnemyDead, false);
    SetEnemy(nullptr);
    LetAimTurnToIt(false);
}
/// Aim assist turns to enemies, and a calm policeman isn't one.
void EnemySensor::LetAimTurnToIt(bool isAllowed) {
    if (Blackboard()->Role != NpcRole::Police) return;
    IUnitAttributesState& attributes = *Unit()->State()->Attributes();
    if (isAllowed) {
        attributes.TryRemove(UnitAttributesUtility::IgnoreAimTarget);
    } else {
        attributes.TryApply(UnitAttributesUtility::IgnoreAimTarget);
    }
}
void EnemySensor::Reset() {
    BaseUnitLocalSensor::Reset();
    OnInitialize();
}

void EnemySensor::SetEnemy(IUnit* enemy) {
    if (enemy == _enemy) return;
    Set(Keys::EnemyId, enemy == nullptr ? -1 : enemy->Id());
    IUnit* previous = _enemy.Get();
    _enemy = enemy;
    _onChangeEnemy(previous, enemy);
    LetAimTurnToIt(enemy != nullptr);
    IUnitAttributesState& attributes = *Unit()->State()->Attributes();
    if (enemy != nullptr && enemy->IsPlayer()) {  // a friend of his fights others
        attributes.TryApply(UnitAttributesUtility::HasAgro);
    } else {
        attributes.TryRemove(UnitAttributesUtility::HasAgro);
    }
}

void EnemySensor::OnUpdateSensor(float deltaTime) {
    _losUpdateCooldown += deltaTime;
    if (!_hasGoalToKillEnemy) return;
    const std::span<IUnit* const> candidates = Unit()->EnemyProvider()->EnemyAround();
    if (candidates.empty()) {
        _hasLostEnemy = false;
        TrySetBool(Keys::HasEnemy, false, _hasEnemy);
        TrySetBool(Keys::IsEnemyOnLOS, false, _isEnemyOnLos);
        SetEnemy(nullptr);
        return;
    }
    IUnit& enemy = *candidates[0];
    _enemyPosition = enemy.Body()->Position();
    const float distance = glm::distance(GetTransform().Position(), _enemyPosition);
    _hasLostEnemy = HasLost(enemy, distance);
    const bool isDetected = !_hasLostEnemy && distance <= Blackboard()->EnemyDetectDistance() *
                                                              (WasHitBy(*Unit(), enemy) ? FartherWhenHit : 1);
    TrySetBool(Keys::HasEnemy, isDetected, _hasEnemy);
    Set(Keys::DistanceToEnemy, distance);
    Set(Keys::EnemyPosition, _enemyPosition);
    TrySetBool(Keys::IsEnemyDead, enemy.State()->HealthNormalized() == 0, _isEnemyDead);
    SetEnemy(isDetected ? &enemy : nullptr);
    if (_isEnemyOnLos) Set(Keys::LastTimeEnemyOnLOS, Clock::Time());
    if (_losUpdateCooldown < updateLOSDlt) return;
    _losUpdateCooldown = 0;
    CheckLineOfSight(enemy);
}

/// nullptr: he isn't wanted, he isn't on foot, or this isn't an officer.
const Pursuit* EnemySensor::PursuitOf(const IUnit& enemy) const {
    if (_crimeStarsSystem == nullptr || Blackboard()->Role != NpcRole::Police || enemy.State()->InVehicle()) {
        return nullptr;
    }
    const int stars = _crimeStarsSystem->CurrentStarsAmount().Value();
    return stars < 1 ? nullptr : &Pursuits[std::min<std::size_t>(stars, Pursuits.size()) - 1];
}

/// Officers share his position. Once none of them has seen him for a while, only those who come across him chase him
/// again; the others search where he was last seen.
bool EnemySensor::HasLost(const IUnit& enemy, float distance) {
    constexpr float Corner = 1.5f;  // s; for this long they still know where he has gone after turning a corner
    const Pursuit* pursuit = PursuitOf(enemy);
    // If he gets into a car unseen, he stays hidden.
    if (pursuit == nullptr) return _hasLostEnemy && enemy.State()->InVehicle() && !_isEnemyOnLos;
    const float unseen = Clock::Time() - _crimeStarsSystem->LastNoticeTime();
    if (unseen < Corner || _lastSeenAt == Vector3{0}) _lastSeenAt = _enemyPosition;  // or where the officer is sent to
    return unseen > pursuit->Trail && !(_isEnemyOnLos && distance < pursuit->Sight);
}

void EnemySensor::CheckLineOfSight(const IUnit& enemy) {
    if (!_seen) {
        _seen = IsInSight(enemy);
        return;
    }
    const bool isSeen = *_seen;
    _seen.reset();
    TrySetBool(Keys::IsEnemyOnLOS, isSeen, _isEnemyOnLos);
    // An officer who sees him only from too far away doesn't keep the pursuit going.
    if (!isSeen || !_hasEnemy || _crimeStarsSystem == nullptr || Blackboard()->Role != NpcRole::Police) return;
    const Pursuit* pursuit = PursuitOf(enemy);
    const float distance = Distance(GetTransform().Position(), _enemyPosition);
    if (pursuit != nullptr && distance >= pursuit->Sight) return;
    _crimeStarsSystem->CriminalDetected();
    // A patrol waiting at a light may see him run past, and not get out of the queue.
    const bool isSent = Unit()->State()->Attributes()->Has(UnitAttributesUtility::SentAfterPlayer);
    if (isSent && (pursuit != nullptr || distance < MeetingDistance)) _crimeStarsSystem->CriminalMet();
}

bool EnemySensor::IsInSight(const IUnit& enemy) const {
    const IUnitBody& own = *Unit()->Body();
    const Vector3 from = enemy.Body()->Position() + Vector3{0, enemy.Body()->Height(), 0};
    const Vector3 to = own.Position() + Vector3{0, 0.8f * own.Height(), 0};
    std::array<RayHit, 6> hits;
    const int count =
        Physics::Raycast(from, to - from, glm::distance(from, to),
                         MaskOf(Layer::Car, Layer::Environment, Layer::Destroyable), hits, Triggers::Ignore);
    // People in cars can see through the windows.
    const RigidBody *ownCar = CarOf(*Unit()), *enemysCar = CarOf(enemy);
    return std::all_of(hits.begin(), hits.begin() + count, [&](const RayHit& hit) {
        return hit.Body != nullptr && (hit.Body == ownCar || hit.Body == enemysCar);
    });
}

// ---- its anger

void AggroSensor::Construct(SignalBus* signalBus) {
    _signalBus = signalBus;
    _teammatesHurt = _signalBus->Listen<NpcTakeDamageSignal>({this, &AggroSensor::OnTeammateHurt});
}

void AggroSensor::OnInitialize() {
    auto* enemySensor = Sense<EnemySensor>();
    if (!_isSubscribed) {
        _isSubscribed = true;
        Unit()->Health()->OnSubtractHealth().Add({this, &AggroSensor::OnHealthSubtracted});
        if (enemySensor != nullptr) enemySensor->OnChangeEnemy().Add({this, &AggroSensor::OnEnemyChanged});
    }
    _aggro = _damageAggro = _damageTeammateAggro = 0;
    _aggroToAttackReached = false;
    Set(Keys::Aggro, 0.0f);
    Set(Keys::AggroToAttackReached, false);
    _onAggroChanged(false);
    _currentEnemy = enemySensor == nullptr ? nullptr : enemySensor->Enemy();
    Recalculate();
}
void AggroSensor::Reset() {
    BaseUnitLocalSensor::Reset();
    OnInitialize();
}

void AggroSensor::Recalculate() {
    const float aggro = _damageAggro + _damageTeammateAggro + (_currentEnemy != nullptr ? 1.0f : 0.0f);
    const UnitAgentConfig* config = Blackboard()->AgentConfig;
    const bool isReached = aggro >= (config == nullptr ? 1 : config->minimalAggroToAttack);
    TrySetFloat(Keys::Aggro, aggro, _aggro, 0.01f);
    TrySetBool(Keys::AggroToAttackReached, isReached, _aggroToAttackReached);
    _onAggroChanged(isReached);
}

void AggroSensor::OnEnemyChanged(IUnit*, IUnit* now) {
    _currentEnemy = now;
    Recalculate();
}

void AggroSensor::OnHealthSubtracted(int amount) {
    if (amount <= 0 || _currentEnemy == nullptr) return;
    if (!WasHitBy(*Unit(), *_currentEnemy)) return;
    _damageAggro = 1;
    Recalculate();
    if (_signalBus != nullptr) _signalBus->Fire(NpcTakeDamageSignal{Unit()});
}

void AggroSensor::OnTeammateHurt(const NpcTakeDamageSignal& signal) {
    const IUnit* hurt = signal.NpcUnit;
    if (Memory == nullptr || !Object().IsActiveInHierarchy() || _damageTeammateAggro > 0 || hurt == Unit()) return;
    if (hurt->NpcController()->Role() != Blackboard()->Role) return;
    if (glm::distance(hurt->Body()->Position(), Unit()->Body()->Position()) <= teammateDamageDetectionRange) {
        _damageTeammateAggro = 1;
    }
    Recalculate();
}

// ---- its sense of danger

void ThreatSensor::OnInitialize() {
    if (!_isSubscribed) {
        _isSubscribed = true;
        Unit()->Health()->OnSubtractHealth().Add({this, &ThreatSensor::OnHealthSubtracted});
    }
    _targetThreat = _currentThreat = 0;
    Set(Keys::IsInDanger, false);
    Set(Keys::IsDisabledSelfSaving, false);
    Set(Keys::Threat, 0.0f);
}
void ThreatSensor::Reset() {
    BaseUnitLocalSensor::Reset();
    OnInitialize();
}

void ThreatSensor::OnUpdateSensor(float deltaTime) {
    const float threshold = DevelopmentSettings::AI().changeGoalToSaveThreatValue;
    const float before = _targetThreat;
    float threat = 0;
    bool isInDanger = false;
    if (Blackboard()->Role == NpcRole::Enemy) {
        const auto* enemySensor = Sense<EnemySensor>();
        const bool hasEnemy = enemySensor != nullptr && enemySensor->HasEnemy();
        const bool isHiding = Known().Is(Keys::IsHiding, true);
        const bool isExposed = hasEnemy && !isHiding;
        // There is nothing to fear while approaching an enemy who can't see it yet.
        const bool isSeen = Known().Is(Keys::IsEnemyOnLOS, true);
        threat = !isExposed ? MoveTowards(before, 0, decreaseThreatSpeed * deltaTime)
                 : isSeen   ? MoveTowards(before, 1, increaseThreatSpeed * deltaTime)
                            : before;
        // Once past the threshold, it jumps to 0 or 1.
        if (!isExposed && before >= threshold && threat < threshold) threat = 0;
        if (isExposed && before <= threshold && threat > threshold) threat = 1;
        isInDanger = hasEnemy && (!isHiding || threat > 0);
    } else {
        const auto* crimeSensor = Sense<CrimeSensor>();
        const bool hasCrime = crimeSensor != nullptr && crimeSensor->HasCrimeAround();
        threat = hasCrime ? 1 : MoveTowards(before, 0, decreaseThreatSpeed * deltaTime);
        isInDanger = threat > threshold;
    }
    Set(Keys::IsInDanger, isInDanger);
    _targetThreat = std::clamp(threat, 0.0f, 1.0f);
    TrySetFloat(Keys::Threat, _targetThreat, _currentThreat, 0.01f);
}

void ThreatSensor::OnHealthSubtracted(int amount) {
    const int limit = Unit()->State()->HealthLimit().Value();
    if (limit <= 0) return;
    const float threat = Known().Get(Keys::Threat).FValue + static_cast<float>(amount) / static_cast<float>(limit);
    Set(Keys::Threat, std::clamp(threat, 0.0f, 1.0f));
}

}  // namespace game
