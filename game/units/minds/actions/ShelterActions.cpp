/*
 * Implements the steps from which an NPC's plan for fighting from cover is put together: take a
 * shelter, duck behind it, wait there, stand up, step out to shoot, leave. The config structs give
 * the planner preconditions and effects, while the action classes do the work and write the real
 * outcome into the NPC's memory, Known(). The steps hand over to each other through facts there,
 * mainly IsInShelter, CurrentShelterValid, CurrentShelterId and IsHiding. A shelter is occupied
 * under the NPC's key when a plan with TakeShelterAction is entered, and it stays so until that
 * plan ends without him in it or LeaveShelterAction releases it.
 */
#include "game/units/minds/actions/ShelterActions.h"

#include <glm/geometric.hpp>

#include "engine/base/Owned.h"
#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "game/planner/IAgent.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/WorldStateUtility.h"
#include "game/units/npc/NavMeshMovement.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/shelters/IShelter.h"
#include "game/units/shelters/IShelterProvider.h"
#include "game/units/shelters/ShelterUtility.h"
#include "game/units/shooting/IAmmoController.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(TakeShelterActionConfig, BaseActionConfig)
DESCRIBE_DERIVED(SitInShelterActionConfig, BaseActionConfig)
DESCRIBE_DERIVED(StandInShelterActionConfig, BaseActionConfig)
DESCRIBE_DERIVED(WaitInShelterActionConfig, BaseActionConfig, waitDurationRange)
DESCRIBE_DERIVED(WaitForEnemyInShelterActionConfig, BaseActionConfig, waitDurationRange, pause)
DESCRIBE_DERIVED(PrepareToShelterShootingActionConfig, BaseActionConfig, completeWhenInLos)
DESCRIBE_DERIVED(LeaveShelterActionConfig, BaseActionConfig)

namespace {

using Keys = WorldStateUtility;

// Undoes the crouch that SitInShelterAction::OnFinish applies. Each step that ends the hiding
// calls it together with setting IsHiding to false, so that posture and memory agree.
void StandUp(const NpcController& npc) { npc.Unit()->State()->Attributes()->TryRemove(UnitAttributesUtility::Crouch); }

}  // namespace

// Identifies this NPC to a shelter's occupation repository. Occupying, checking and releasing must
// all use the same key, or he could not give back his own place.
int AbstractShelterAction::VisitorKey() const { return Agent->Memory().HashCode(); }
IShelter* AbstractShelterAction::GetShelter(int shelterId) const { return ShelterProvider->GetShelter(shelterId); }

// Works on the state passed in, so it serves both the planner's states and the NPC's own memory.
// The id counts only while CurrentShelterValid is true.
IShelter* AbstractShelterAction::GetCurrentShelter(const WorldState& state) const {
    const WorldValue* id = state.Find(Keys::CurrentShelterId);
    if (id == nullptr || !state.Is(Keys::CurrentShelterValid, true)) return nullptr;
    IShelter* shelter = GetShelter(id->IValue);
    // The facts in the state may be out of date, so the shelter itself is asked whether it can
    // still be used and whether it covers him from the present threat.
    const bool shields = shelter != nullptr && shelter->State().IsAvailableForHiding() &&
                         ShelterUtility::CanHideFrom(*shelter, Keys::GetThreatSource(state));
    return shields ? shelter : nullptr;
}
// Unlike GetCurrentShelter, this reads the NPC's memory, ignores CurrentShelterValid and tests the
// cover against EnemyPosition instead of the general threat source.
bool AbstractShelterAction::HidesFromEnemy() const {
    const WorldValue* id = Known().Find(Keys::CurrentShelterId);
    IShelter* shelter = id == nullptr ? nullptr : GetShelter(id->IValue);
    return shelter != nullptr && shelter->State().IsAvailableForHiding() &&
           ShelterUtility::CanHideFrom(*shelter, Known().Get(Keys::EnemyPosition).V3Value);
}
// Does not test whether the shelter gives cover. Callers must expect nullptr, both when the fact
// isn't valid and when the id no longer leads to a shelter.
IShelter* AbstractShelterAction::GetClosestShelter(const WorldState& state) const {
    const WorldValue* id = state.Find(Keys::ClosestAvailableShelterId);
    return id == nullptr || !state.Is(Keys::ClosestAvailableShelterValid, true) ? nullptr : GetShelter(id->IValue);
}

// ---- taking one

PooledState TakeShelterActionConfig::Preconditions() const {
    // IsInShelter must be false, so an NPC who is already in a shelter has to plan
    // LeaveShelterAction before he can take another.
    return WorldState::Instantiate({{Keys::ClosestAvailableShelterValid, true}, {Keys::IsInShelter, false}});
}
PooledState TakeShelterActionConfig::Effects() const {
    return WorldState::Instantiate({{Keys::IsInShelter, true}, {Keys::CurrentShelterValid, true}});
}
std::shared_ptr<IAction> TakeShelterActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<TakeShelterAction>(services.Shelters);
}

bool TakeShelterAction::IsAvailable() const {
    if (_isInterrupted) return true;  // it reports that itself
    IShelter* shelter = GetShelter(_targetShelterId);
    // Asked with his own key, because EnterPlan may already have occupied the shelter for him.
    return shelter != nullptr && shelter->State().IsAvailableForHiding() &&
           shelter->OccupationRepository().CanVisit(VisitorKey());
}
// Chooses the shelter for this step. GetEffects and EnterPlan later read the id from these
// settings, so both work with the shelter chosen here. Without a shelter or a known position there
// are no settings to offer.
std::span<const PooledState> TakeShelterAction::GetSettings(const ActionStackData& stackData) {
    IShelter* shelter = GetClosestShelter(*stackData.currentState);
    const WorldValue* position = stackData.currentState->Find(Keys::CurrentPosition);
    if (shelter == nullptr || position == nullptr) return EmptySettingsSet();
    _settings->Set(Keys::CurrentShelterId, shelter->Id());
    _settings->Set(Keys::TargetPosition, shelter->GetClosestHidePosition(position->V3Value));
    return SettingsSet();
}
const WorldState& TakeShelterAction::GetEffects(const ActionStackData& stackData) {
    // _effects is reused from call to call. Without these removals, the shooting facts of a
    // shelter looked at earlier would stick to this one.
    _effects->Remove(Keys::CurrentShelterCanShootToTarget);
    _effects->Remove(Keys::CurrentShelterCanShootToTargetObstacle);
    const WorldValue* id = stackData.settings->Find(Keys::CurrentShelterId);
    IShelter* shelter = id == nullptr ? nullptr : GetShelter(id->IValue);
    if (shelter == nullptr || !shelter->State().Obstacles().CanShoot) return *_effects;
    // A shelter that allows shooting without an obstacle sets both facts; one with an obstacle
    // sets only the second; one that doesn't allow shooting sets neither.
    // PrepareToShelterShootingAction builds its precondition on them.
    if (!shelter->State().Obstacles().HasObstacle) _effects->Set(Keys::CurrentShelterCanShootToTarget, true);
    _effects->Set(Keys::CurrentShelterCanShootToTargetObstacle, true);
    return *_effects;
}

void TakeShelterAction::EnterPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) {
    BaseAction::EnterPlan(agent, settings, dataProvider);
    _targetShelterId = settings.Get(Keys::CurrentShelterId).IValue;
    IShelter* shelter = GetShelter(_targetShelterId);
    // Another NPC may have taken the shelter since planning. The failure is only noted here, and
    // OnRun then reports it as Interrupted.
    _isInterrupted = shelter == nullptr || !shelter->OccupationRepository().TryOccupy(VisitorKey());
}
// If he has reached the shelter, he keeps it, whatever he does next. Otherwise it is free for others.
void TakeShelterAction::ExitPlan(IAgent*, const WorldState&, AgentRuntimeDataProvider*) {
    // Comparing the ids matters: if the target is 7 and he sits in 3, then 7 is released; if he
    // sits in 7, it stays his. Release is also reached when EnterPlan failed to occupy the
    // shelter, or after LeaveShelterAction has already released it.
    const WorldValue* current = Known().Find(Keys::CurrentShelterId);
    const bool isInIt =
        Known().Is(Keys::IsInShelter, true) && current != nullptr && current->IValue == _targetShelterId;
    if (isInIt) return;
    if (IShelter* shelter = GetShelter(_targetShelterId)) shelter->OccupationRepository().Release(VisitorKey());
}

// Checked in OnRun and again in OnFinish, since the threat may have moved or the shelter been lost
// in between.
IShelter* TakeShelterAction::ValidShelter() const {
    IShelter* shelter = _isInterrupted ? nullptr : GetShelter(_targetShelterId);
    const bool isValid = shelter != nullptr && shelter->OccupationRepository().CanVisit(VisitorKey()) &&
                         ShelterUtility::CanHideFrom(*shelter, Keys::GetThreatSource(Known()));
    return isValid ? shelter : nullptr;
}
ActionProgressState TakeShelterAction::OnRun() {
    if (_isInterrupted) return ActionProgressState::Interrupted;
    return ValidShelter() != nullptr ? ActionProgressState::Complete : ActionProgressState::Fail;
}
void TakeShelterAction::OnFinish() {
    IShelter* shelter = ValidShelter();
    // Occupies again under the same key, although EnterPlan did so before: only success at this
    // moment counts as being in the shelter.
    const bool isTaken = shelter != nullptr && shelter->OccupationRepository().TryOccupy(VisitorKey());
    // These three facts change together. On failure they say that he is in no shelter, with -1 as
    // the id, and ExitPlan then releases the reservation.
    Known().Set(Keys::IsInShelter, isTaken);
    Known().Set(Keys::CurrentShelterValid, isTaken);
    Known().Set(Keys::CurrentShelterId, isTaken ? shelter->Id() : -1);
    // OnStart is empty, so the flag is cleared here. While it is set, IsAvailable returns true
    // without looking at the shelter.
    _isInterrupted = false;
}

// ---- hiding behind it

PooledState SitInShelterActionConfig::Preconditions() const {
    return WorldState::Instantiate({{Keys::IsInShelter, true}, {Keys::CurrentShelterValid, true}});
}
PooledState SitInShelterActionConfig::Effects() const {
    // IsInDanger is a promise to the planner only: OnFinish writes IsHiding to memory, but not
    // this.
    return WorldState::Instantiate({{Keys::IsHiding, true}, {Keys::IsInDanger, false}});
}
std::shared_ptr<IAction> SitInShelterActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<SitInShelterAction>(services.Shelters);
}

bool SitInShelterAction::CanRun() const { return HidesFromEnemy(); }
std::span<const PooledState> SitInShelterAction::GetSettings(const ActionStackData& stackData) {
    const WorldState& state = *stackData.currentState;
    const WorldValue* position = state.Find(Keys::CurrentPosition);
    if (state.Is(Keys::IsHiding, true) || position == nullptr) return EmptySettingsSet();
    IShelter* shelter = GetCurrentShelter(state);
    // Within a plan, TakeShelterAction may come first. Its effects set CurrentShelterValid but no
    // CurrentShelterId, so the current shelter may not be found yet. The closest one is what that
    // step would choose.
    if (shelter == nullptr) shelter = GetClosestShelter(state);
    if (shelter == nullptr) return EmptySettingsSet();
    _settings->Set(Keys::TargetPosition, shelter->GetClosestHidePosition(position->V3Value));
    return SettingsSet();
}
void SitInShelterAction::OnStart(const WorldState& settings) {
    _isInterrupted = false;
    _targetPosition = settings.Get(Keys::TargetPosition).V3Value;
}
ActionProgressState SitInShelterAction::OnRun() {
    if (_isInterrupted) return ActionProgressState::Interrupted;
    // Called on every run until Move returns true; the target stays the one from OnStart.
    return Self().Movement().Move(_targetPosition, true) ? ActionProgressState::Complete : ActionProgressState::Running;
}
void SitInShelterAction::OnFinish() {
    Self().Movement().StopMovement();
    // The cover is tested once more on arrival, as the enemy may have moved meanwhile. If it
    // fails, he doesn't crouch, and memory says that he isn't hiding.
    const bool isHiding = !_isInterrupted && CanRun();
    if (isHiding) Self().Unit()->State()->Attributes()->TryApply(UnitAttributesUtility::Crouch);
    Known().Set(Keys::IsHiding, isHiding);
}

PooledState StandInShelterActionConfig::Preconditions() const {
    return WorldState::Instantiate({{Keys::IsInShelter, true}, {Keys::IsHiding, true}});
}
// Links hiding to shooting: PrepareToShelterShootingAction requires IsHiding to be false, while
// SitInShelterAction leaves it true.
PooledState StandInShelterActionConfig::Effects() const { return WorldState::Instantiate({{Keys::IsHiding, false}}); }
std::shared_ptr<IAction> StandInShelterActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<StandInShelterAction>(services.Shelters);
}
ActionProgressState StandInShelterAction::OnRun() {
    // There is nothing to wait for, so it completes on the first run, and OnFinish does the actual
    // standing up.
    return _isInterrupted ? ActionProgressState::Interrupted : ActionProgressState::Complete;
}
void StandInShelterAction::OnFinish() {
    Self().Movement().StopMovement();
    StandUp(Self());
    Known().Set(Keys::IsHiding, false);
}

// ---- waiting

PooledState WaitInShelterActionConfig::Preconditions() const {
    return WorldState::Instantiate(
        {{Keys::IsInShelter, true}, {Keys::CurrentShelterValid, true}, {Keys::IsHiding, true}});
}
PooledState WaitInShelterActionConfig::Effects() const { return WorldState::Instantiate({{Keys::IsInDanger, false}}); }
std::shared_ptr<IAction> WaitInShelterActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<WaitInShelterAction>(services.Shelters);
}

bool WaitInShelterAction::CanRun() const {
    // With no enemy known, a remembered shelter id is enough. Otherwise the shelter must still
    // protect him from the threat.
    return Known().HasKey(Keys::CurrentShelterId) &&
           (Known().Is(Keys::HasEnemy, false) || GetCurrentShelter(Known()) != nullptr);
}
void WaitInShelterAction::OnStart(const WorldState&) {
    _isInterrupted = false;
    // With the default range of 2 to 5 s, a start at 100 and a drawn 3.5 give an end at 103.5.
    _completeWaitTime = Clock::Time() + Random::In(Config().waitDurationRange);
}
ActionProgressState WaitInShelterAction::OnRun() {
    if (_isInterrupted) return ActionProgressState::Interrupted;
    IWeaponController* weapons = Weapons();
    // Reloads only when the clip is empty, not when it is partly used. The IsReload check keeps
    // later runs from starting the reload again.
    if (weapons != nullptr && weapons->HasWeapon() && Self().LocalBlackboard()->ParametersConfig->canRunAndReload &&
        !weapons->AmmoController()->HasAmmoInClip() && !weapons->IsReload()) {
        weapons->StartReload();
    }
    return Clock::Time() >= _completeWaitTime ? ActionProgressState::Complete : ActionProgressState::Running;
}

PooledState WaitForEnemyInShelterActionConfig::Preconditions() const {
    return WorldState::Instantiate(
        {{Keys::IsInShelter, true}, {Keys::CurrentShelterValid, true}, {Keys::IsHiding, true}});
}
PooledState WaitForEnemyInShelterActionConfig::Effects() const {
    // Waiting kills nobody: this effect exists for the planner, and the action doesn't write it to
    // memory.
    return WorldState::Instantiate({{Keys::IsEnemyDead, true}});
}
std::shared_ptr<IAction> WaitForEnemyInShelterActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<WaitForEnemyInShelterAction>(services.Shelters);
}
/// For the planner, waiting is the cheapest way to defeat any enemy. Without a pause, nobody would leave a shelter that
/// he can't shoot from.
bool WaitForEnemyInShelterAction::CheckProceduralCondition(const ActionStackData&) {
    // OnInitialize sets the end of the pause to 0, so the first wait isn't held back.
    return Clock::Time() >= _pauseEndTime;
}
void WaitForEnemyInShelterAction::OnStart(const WorldState&) {
    _isInterrupted = false;
    _completeWaitTime = Clock::Time() + Random::In(Config().waitDurationRange);
}
ActionProgressState WaitForEnemyInShelterAction::OnRun() {
    if (_isInterrupted) return ActionProgressState::Interrupted;
    if (Clock::Time() < _completeWaitTime) return ActionProgressState::Running;
    // The pause starts only when the wait has run its full time, not after an interruption. If it
    // ends at 103.5 with a pause of 6, the step can be planned again from 109.5. With the default
    // of 0 it is available at once.
    _pauseEndTime = Clock::Time() + Config().pause;
    return ActionProgressState::Complete;
}

// ---- shooting from cover

PooledState PrepareToShelterShootingActionConfig::Preconditions() const {
    // These are the fixed conditions. GetPreconditions adds one more, about shooting from the
    // shelter, depending on the state.
    return WorldState::Instantiate({{Keys::HasRangeWeapon, true},
                                    {Keys::HasAmmoInClip, true},
                                    {Keys::IsInShelter, true},
                                    {Keys::IsHiding, false}});
}
PooledState PrepareToShelterShootingActionConfig::Effects() const {
    return WorldState::Instantiate({{Keys::ReadyToShoot, true}, {Keys::IsAtShootPosition, true}});
}
std::shared_ptr<IAction> PrepareToShelterShootingActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<PrepareToShelterShootingAction>(services.Shelters);
}

/// If the only shelter nearby isn't suitable for shooting, no plan can include this step. Searching on would use up all
/// nodes before finding the way into the open.
bool PrepareToShelterShootingAction::CheckProceduralCondition(const ActionStackData& stackData) {
    const WorldState& state = *stackData.currentState;
    if (state.Is(Keys::CurrentShelterCanShootToTarget, true) ||
        state.Is(Keys::CurrentShelterCanShootToTargetObstacle, true)) {
        return true;
    }
    IShelter* next = GetClosestShelter(state);
    // With no other shelter known, the step stays allowed here, and its preconditions decide.
    return next == nullptr || next->State().Obstacles().CanShoot;
}
// Asks for exactly one of the two shooting facts, removing the other because _preconditions is
// reused. If a free shot is known, that one is required. In all other cases it is the obstacle
// fact, which TakeShelterAction supplies for every shelter that allows shooting.
const WorldState& PrepareToShelterShootingAction::GetPreconditions(const ActionStackData& stackData) {
    const bool isFree = stackData.currentState->Is(Keys::CurrentShelterCanShootToTarget, true);
    _preconditions->Remove(isFree ? Keys::CurrentShelterCanShootToTargetObstacle
                                  : Keys::CurrentShelterCanShootToTarget);
    _preconditions->Set(isFree ? Keys::CurrentShelterCanShootToTarget : Keys::CurrentShelterCanShootToTargetObstacle,
                        true);
    return *_preconditions;
}
// Takes the position from memory rather than from the settings. Without a position or a possible
// shot, the step is marked as interrupted, and OnRun returns before using the old target.
void PrepareToShelterShootingAction::OnStart(const WorldState&) {
    const WorldState& known = Known();
    const WorldValue* position = known.Find(Keys::CurrentShelterShootPosition);
    const bool canShoot = known.Is(Keys::CurrentShelterCanShootToTarget, true) ||
                          known.Is(Keys::CurrentShelterCanShootToTargetObstacle, true);
    _isInterrupted = !canShoot || position == nullptr;
    if (_isInterrupted) return;
    _targetPosition = position->V3Value;
    const IUnitBody& body = *Self().Unit()->Body();
    // Half the body radius counts as being there: with a radius of 0.4, up to 0.2 away. He then
    // doesn't move at all.
    _isReachPosition = glm::distance(_targetPosition, body.Position()) <= body.Radius() * 0.5f;
}
ActionProgressState PrepareToShelterShootingAction::OnRun() {
    if (_isInterrupted) return ActionProgressState::Interrupted;
    // The order matters: Move is skipped if he is already in place, and the line of sight is
    // looked at only while he is still on his way.
    const bool isThere = _isReachPosition || Self().Movement().Move(_targetPosition, true) ||
                         (Config().completeWhenInLos && Known().Is(Keys::IsEnemyOnLOS, true));
    return isThere ? ActionProgressState::Complete : ActionProgressState::Running;
}
void PrepareToShelterShootingAction::OnFinish() {
    StandUp(Self());
    Known().Set(Keys::IsHiding, false);
    // Needed when seeing the enemy ended the step early, as he would otherwise still be moving.
    // IsInShelter stays true, so he keeps the shelter and can hide there again.
    Self().Movement().StopMovement();
}

// ---- leaving it

PooledState LeaveShelterActionConfig::Preconditions() const {
    return WorldState::Instantiate({{Keys::IsInShelter, true}});
}
PooledState LeaveShelterActionConfig::Effects() const {
    // Makes TakeShelterAction possible again, as that requires IsInShelter to be false.
    return WorldState::Instantiate({{Keys::IsInShelter, false}, {Keys::IsHiding, false}});
}
std::shared_ptr<IAction> LeaveShelterActionConfig::CreateAction(const AgentActionServices& services) const {
    return MakeShared<LeaveShelterAction>(services.Shelters);
}
void LeaveShelterAction::OnFinish() {
    // The id must be read before it is overwritten with -1 below, or the shelter could not be
    // found and would stay occupied. The facts are reset even if the shelter no longer exists.
    // RequestInterruption does nothing for this action, so a request can't turn the leaving into
    // an interruption.
    const WorldValue* id = Known().Find(Keys::CurrentShelterId);
    IShelter* shelter = id == nullptr ? nullptr : GetShelter(id->IValue);
    if (shelter != nullptr) shelter->OccupationRepository().Release(VisitorKey());
    StandUp(Self());
    Known().Set(Keys::IsHiding, false);
    Known().Set(Keys::IsInShelter, false);
    Known().Set(Keys::CurrentShelterValid, false);
    Known().Set(Keys::CurrentShelterId, -1);
}

}  // namespace game
