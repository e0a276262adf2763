#include "game/units/minds/actions/FleeActions.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Transform.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/common/grid/ISceneGridService.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/animator/UnitAnimatorUtility.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/NpcNavmeshUtility.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/minds/sensors/CitySensors.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NavMeshMovement.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(RunFromCrimeActionConfig, BaseActionConfig, panicIdSet, runDelay, panicDuration, crimeLevelForPanic)
DESCRIBE_DERIVED(LookIntoCrimeActionConfig, BaseActionConfig, nearest, lookDuration)
DESCRIBE_DERIVED(RunAsideActionConfig, BaseActionConfig)
DESCRIBE_DERIVED(HandsUpActionConfig, BaseActionConfig)
DESCRIBE_DERIVED(InactiveByShockActionConfig, BaseActionConfig, shockId, shockDuration)

namespace {

using Keys = WorldStateUtility;

int AnyOf(const std::vector<int>& ids) { return ids.empty() ? 0 : Random::OneOf(ids); }

void StandInShock(const IUnit& unit, int pose) {
    unit.Animator()->SetAnimatorInt(UnitAnimatorUtility::ShockIdHash, pose);
    unit.Animator()->SetAnimatorBool(UnitAnimatorUtility::IsShockedHash, true);
}
void EndShock(const IUnit& unit) {
    if (unit.HasAnimator()) unit.Animator()->SetAnimatorBool(UnitAnimatorUtility::IsShockedHash, false);
}

}  // namespace

// ---- running from a crime

PooledState RunFromCrimeActionConfig::Preconditions() const {
    return WorldState::Instantiate({{Keys::IsInShelter, false}, {Keys::IsHiding, false}, {Keys::IsInVehicle, false}});
}
PooledState RunFromCrimeActionConfig::Effects() const {
    return WorldState::Instantiate({{Keys::IsInCrimeScene, false}});
}
std::shared_ptr<IAction> RunFromCrimeActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<RunFromCrimeAction>(services.GridCells);
}

std::span<const PooledState> RunFromCrimeAction::GetSettings(const ActionStackData& stackData) {
    const WorldValue* crime = stackData.currentState->Find(Keys::Crime);
    return crime != nullptr && crime->FValue > 0 ? SettingsSet() : EmptySettingsSet();
}

void RunFromCrimeAction::OnStart(const WorldState&) {
    _isInterrupted = false;
    const WorldState& known = Known();
    _crimePosition = known.Get(Keys::CrimePosition).V3Value;
    _farFromCrimePoint = GetTargetPosition(_crimePosition);
    _isInPanic = known.Get(Keys::Crime).FValue >= Random::In(Config().crimeLevelForPanic);
    IUnitAnimator* animator = Self().Unit()->Animator();
    animator->SetAnimatorBool(UnitAnimatorUtility::InPanicHash, _isInPanic);
    animator->SetAnimatorFloat(UnitAnimatorUtility::PanicSetIdHash, static_cast<float>(AnyOf(Config().panicIdSet)));
    _runStartTime = Clock::Time() + Random::In(Config().runDelay);
    _panicCompleteTime = _runStartTime + (_isInPanic ? Random::In(Config().panicDuration) : 0);
}

std::optional<Vector3> RunFromCrimeAction::GetTargetPosition(Vector3 crimePosition) const {
    const Vector3 position = Known().Get(Keys::CurrentPosition).V3Value;
    const Vector3 way{position.x - crimePosition.x, 0, position.z - crimePosition.z};
    const float distance = glm::length(way);
    const Vector3 direction = distance > 0.00001f ? way / distance : Vector3{0};
    if (const auto cell = FindFarAwayCell(position, direction)) return cell;
    return NpcNavmeshUtility::GetFarawayFromCrime({crimePosition.x, position.y, crimePosition.z}, direction,
                                                  {distance + 30, distance + 70}, 10);
}

std::optional<Vector3> RunFromCrimeAction::FindFarAwayCell(Vector3 position, Vector3 direction) const {
    constexpr float MaxDistanceToFarawayPoint = 35;  // m
    if (_gridCellProvider == nullptr) return std::nullopt;
    const DynamicObjectGroupId& people = SceneGridUtility::NpcDynamicObjectGroup;
    const IGridCell* cell =
        _gridCellProvider->TryGetFarAwayCell(position, direction, MaxDistanceToFarawayPoint, people);
    if (cell == nullptr) return std::nullopt;
    for (const auto& segment : cell->TryGetSpawnSegment(people)) {
        const auto* area = dynamic_cast<const NpcNavmeshSpawnAreaSegment*>(segment.get());
        if (area == nullptr) continue;
        if (const auto point =
                NpcNavmeshUtility::TryGetRandomWalkablePosition(area->SquareCenter, {0, 0}, area->Radius)) {
            return point;
        }
    }
    return std::nullopt;
}

ActionProgressState RunFromCrimeAction::OnRun() {
    constexpr float CrimeHasMoved = 12;  // m²
    if (_isInterrupted) return ActionProgressState::Interrupted;
    if (Clock::Time() < _runStartTime) return ActionProgressState::Running;
    if (_isInPanic && Clock::Time() > _panicCompleteTime) {
        _isInPanic = false;
        Self().Unit()->Animator()->SetAnimatorBool(UnitAnimatorUtility::InPanicHash, false);
    }
    const Vector3 crime = Known().Get(Keys::CrimePosition).V3Value;
    if (glm::dot(crime - _crimePosition, crime - _crimePosition) > CrimeHasMoved) {
        _crimePosition = crime;
        _farFromCrimePoint = GetTargetPosition(crime);
    }
    if (!_farFromCrimePoint) return ActionProgressState::Fail;
    return Self().Movement().Move(*_farFromCrimePoint, true) ? ActionProgressState::Complete
                                                             : ActionProgressState::Running;
}

void RunFromCrimeAction::OnFinish() {
    if (Self().Unit()->HasAnimator()) {
        Self().Unit()->Animator()->SetAnimatorBool(UnitAnimatorUtility::InPanicHash, false);
    }
    Self().Movement().StopMovement();
}

// ---- looking into a crime

PooledState LookIntoCrimeActionConfig::Preconditions() const {
    return WorldState::Instantiate({{Keys::IsInShelter, false}, {Keys::IsHiding, false}, {Keys::IsInVehicle, false}});
}
PooledState LookIntoCrimeActionConfig::Effects() const { return WorldState::Instantiate({{Keys::IsInDanger, false}}); }
std::shared_ptr<IAction> LookIntoCrimeActionConfig::CreateAction(const AgentActionServices&) const {
    return MakeShared<LookIntoCrimeAction>();
}

std::span<const PooledState> LookIntoCrimeAction::GetSettings(const ActionStackData& stackData) {
    const WorldState& state = *stackData.currentState;
    const WorldValue* place = state.Find(Keys::CrimePosition);
    const bool hasPlace = place != nullptr && place->V3Value != Vector3{0};
    return hasPlace && !state.Is(Keys::HasEnemy, true) ? SettingsSet() : EmptySettingsSet();
}
void LookIntoCrimeAction::OnStart(const WorldState&) {
    constexpr float Longest = 15;  // s to get there
    _isInterrupted = false;
    _leftToLook = Random::In(Config().lookDuration);
    _givesUpAt = Clock::Time() + Longest;
}
ActionProgressState LookIntoCrimeAction::OnRun() {
    const WorldState& known = Known();
    if (_isInterrupted || known.Is(Keys::HasEnemy, true)) return ActionProgressState::Interrupted;
    const Vector3 place = known.Get(Keys::CrimePosition).V3Value;
    if (glm::distance(place, Self().GetTransform().Position()) > Config().nearest && Clock::Time() < _givesUpAt) {
        Self().Movement().Move(place, true);
        return ActionProgressState::Running;
    }
    Self().Movement().StopMovement();
    Self().Unit()->Movement()->LookAtTarget(place);
    _leftToLook -= Clock::Delta();
    if (_leftToLook > 0) return ActionProgressState::Running;
    auto* crimes = UnitAgentSensorStorage::Of(Self().Unit())->Get<CrimeSensor>();
    if (crimes != nullptr && Blackboard().Role == NpcRole::Police) crimes->ForgetUntilWorse();
    return ActionProgressState::Complete;
}
void LookIntoCrimeAction::OnFinish() { Self().Movement().StopMovement(); }

// ---- running out of a car's way

PooledState RunAsideActionConfig::Effects() const { return WorldState::Instantiate({{Keys::IsInWayOfCar, false}}); }
std::shared_ptr<IAction> RunAsideActionConfig::CreateAction(const AgentActionServices&) const {
    return MakeShared<RunAsideAction>();
}

std::span<const PooledState> RunAsideAction::GetSettings(const ActionStackData& stackData) {
    return stackData.goalState->HasKey(Keys::IsInWayOfCar) ? SettingsSet() : EmptySettingsSet();
}
void RunAsideAction::OnStart(const WorldState&) {
    _isInterrupted = false;
    _way = OnGround(UnitAgentSensorStorage::Of(Self().Unit())->Get<CarSensor>()->WayOut());
}
ActionProgressState RunAsideAction::OnRun() {
    if (_isInterrupted) return ActionProgressState::Interrupted;
    Self().Unit()->Movement()->MoveAndLook(_way, _way);
    return ActionProgressState::Running;
}
void RunAsideAction::OnFinish() { Self().Movement().StopMovement(); }

// ---- being robbed

PooledState HandsUpActionConfig::Effects() const { return WorldState::Instantiate({{Keys::Submits, true}}); }
std::shared_ptr<IAction> HandsUpActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<HandsUpAction>(services.Npcs);
}

std::span<const PooledState> HandsUpAction::GetSettings(const ActionStackData& stackData) {
    return stackData.goalState->HasKey(Keys::Submits) && IsHeldUp() ? SettingsSet() : EmptySettingsSet();
}
/// Whether a robber beside him has nobody to fight.
bool HandsUpAction::IsHeldUp() const {
    constexpr float Reach = 6;  // m
    const Vector3 at = Self().Unit()->Body()->Position();
    return std::ranges::any_of(_npcs->ActiveNPC().Items(), [at](const NpcController* npc) {
        const IUnit* unit = npc->Unit();
        return npc->Role() == NpcRole::Enemy && !unit->State()->IsDead() &&
               !UnitAttributesUtility::HasAttribute(unit, UnitAttributesUtility::HasAgro) &&
               glm::distance(unit->Body()->Position(), at) < Reach;
    });
}
void HandsUpAction::OnStart(const WorldState&) {
    constexpr int HandsUp = 1;
    _isInterrupted = false;
    Self().Movement().StopMovement();
    StandInShock(*Self().Unit(), HandsUp);
}
ActionProgressState HandsUpAction::OnRun() {
    if (_isInterrupted) return ActionProgressState::Interrupted;
    return IsHeldUp() ? ActionProgressState::Running : ActionProgressState::Complete;
}
void HandsUpAction::OnFinish() { EndShock(*Self().Unit()); }

// ---- being shocked

PooledState InactiveByShockActionConfig::Effects() const {
    return WorldState::Instantiate({{Keys::IsInDanger, false}});
}
std::shared_ptr<IAction> InactiveByShockActionConfig::CreateAction(const AgentActionServices&) const {
    return MakeShared<InactiveByShockAction>();
}

std::span<const PooledState> InactiveByShockAction::GetSettings(const ActionStackData& stackData) {
    return stackData.currentState->Is(Keys::IsInDanger, true) ? SettingsSet() : EmptySettingsSet();
}
void InactiveByShockAction::OnStart(const WorldState&) {
    _isInterrupted = false;
    Self().Movement().StopMovement();
    StandInShock(*Self().Unit(), AnyOf(Config().shockId));
    _completeWaitTime = Clock::Time() + Random::In(Config().shockDuration);
}
ActionProgressState InactiveByShockAction::OnRun() {
    if (_isInterrupted) return ActionProgressState::Interrupted;
    return _completeWaitTime > Clock::Time() ? ActionProgressState::Running : ActionProgressState::Complete;
}
void InactiveByShockAction::OnFinish() { EndShock(*Self().Unit()); }

}  // namespace game
