/*
 * Tells an NPC's planner which arena resource to run for and which rival is near it. Regular
 * updates pick the nearest active resource, then the competitor closest to it, and write both to
 * the blackboard. Spawn and pick-up events react in between: they change the target and restart
 * the plan when the current one is no longer the right choice. Setup must supply a spawner before
 * any of this happens, and the agent needs an action for collecting resources.
 */
#include "game/activities/missions/stages/arena/ArenaSensor.h"

#include <limits>

#include "engine/base/Geometry.h"
#include "engine/scene/Transform.h"
#include "game/activities/missions/stages/arena/IArenaResourceSpawner.h"
#include "game/activities/scores/IScoreBoard.h"
#include "game/activities/scores/IScoreBoardCompetitor.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/minds/actions/MoveActions.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(DetectBestArenaResourceSensor, detectPlayer)

namespace {

constexpr float DangerDistance = 6;  // m from the resource
// Squared distances make the required lead shrink with range: a target 6 m away loses to a
// resource at 5 m (36 - 25 = 11), and one 20 m away already to one at 19.7 m. A target nearer than
// about 3.16 m is never given up.
constexpr float ClearlyCloser = 10;  // m², difference between two squared distances
// Equals a radius of about 1.7 m.
constexpr float SamePlaceSqr = 3;    // m²

}  // namespace

void DetectBestArenaResourceSensor::OnInitialize() {
    Set(Keys::HasArenaResource, false);
    // Looked up once here, so the updates of agents without this action return at once.
    _canCollectResources = Agent->GetSimilarAction(typeid(CollectArenaResourceAction)) != nullptr;
}
void DetectBestArenaResourceSensor::Reset() {
    BaseUnitLocalSensor::Reset();
    Blackboard()->PositionOfBestResource = Vector3{0};
    _resourceDetected = false;
    // Clears the planner's key again and repeats the action lookup. The spawner and scoreboard
    // from Setup are not touched here.
    OnInitialize();
}

void DetectBestArenaResourceSensor::Setup(IArenaResourceSpawner* resourceSpawner, IScoreBoard* scoreBoard) {
    _scoreBoard = scoreBoard;
    // Drops the previous spawner's events before switching, so that its resources cannot affect
    // the new contest.
    _subscriptions.Clear();
    _resourceSpawner = resourceSpawner;
    if (resourceSpawner == nullptr) return;
    _subscriptions.Add(
        resourceSpawner->OnResourceSpawned().Subscribe({this, &DetectBestArenaResourceSensor::OnResourceSpawned}));
    _subscriptions.Add(
        resourceSpawner->OnResourceCollected().Subscribe({this, &DetectBestArenaResourceSensor::OnResourceCollected}));
}

void DetectBestArenaResourceSensor::OnUpdateSensor(float) {
    if (!_canCollectResources || _resourceSpawner == nullptr) return;
    UpdateBestResource();
    // Must come second, as it measures from the position that UpdateBestResource has just chosen.
    UpdateOpponent();
}

void DetectBestArenaResourceSensor::UpdateBestResource() {
    float best = std::numeric_limits<float>::max();
    bool isFound = false;
    for (const std::shared_ptr<IArenaResource>& resource : _resourceSpawner->Resources()) {
        const float distance = SquaredLength(resource->Position() - GetTransform().Position());
        if (!resource->IsActive() || distance >= best) continue;
        best = distance;
        isFound = true;
        Blackboard()->PositionOfBestResource = resource->Position();
    }
    // If nothing is active, the blackboard keeps the old position, so readers must check the key
    // first. This call also carries the result into _resourceDetected, on which the opponent
    // search and both event handlers depend.
    TrySetBool(Keys::HasArenaResource, isFound, _resourceDetected);
}

void DetectBestArenaResourceSensor::UpdateOpponent() {
    IUnit* opponent = nullptr;
    if (_resourceDetected && _scoreBoard != nullptr) {
        // Starting from the limit does two jobs: rivals at 6 m or more are ignored, and the
        // nearest of the others wins. With rivals at 7, 5 and 4 m, the one at 4 m is chosen.
        float best = DangerDistance;
        for (const IScoreBoardCompetitor* competitor : _scoreBoard->SortedCompetitorSet()) {
            IUnit* unit = competitor->Unit();
            if (!CanBeOpponent(unit)) continue;
            const float distance = Distance(unit->Body()->Position(), Blackboard()->PositionOfBestResource);
            if (distance >= best) continue;
            best = distance;
            opponent = unit;
        }
    }
    // Also written when nobody qualifies, which clears an earlier opponent.
    Blackboard()->Opponent = opponent;
}
bool DetectBestArenaResourceSensor::CanBeOpponent(const IUnit* unit) const {
    // The order matters: the null check guards every later call, and HasAnimator comes before
    // Animator() is used.
    return unit != nullptr && unit != Unit() && unit->HasAnimator() && (detectPlayer || !unit->IsPlayer()) &&
           !unit->State()->IsDead() && !unit->Animator()->Ragdoll()->IsRagdolled();
}

void DetectBestArenaResourceSensor::OnResourceSpawned(IArenaResource* resource) {
    // Without a current target there is nothing to compare with; the next sensor update finds the
    // new resource.
    if (!Unit()->IsActive() || !_resourceDetected) return;
    const Vector3 own = GetTransform().Position();
    Vector3& target = Blackboard()->PositionOfBestResource;
    if (SquaredLength(target - own) - SquaredLength(resource->Position() - own) < ClearlyCloser) return;
    target = resource->Position();
    RestartPlan();
}
void DetectBestArenaResourceSensor::OnResourceCollected(IUnit*, IArenaResource* resource) {
    if (!Unit()->IsActive() || !_resourceDetected) return;
    // The blackboard holds a position and not the resource itself, so the target is recognised by
    // being close to it.
    if (SquaredLength(resource->Position() - Blackboard()->PositionOfBestResource) >= SamePlaceSqr) return;
    // The collected resource is already inactive when its event arrives, so this search skips it.
    UpdateBestResource();
    RestartPlan();
}
void DetectBestArenaResourceSensor::RestartPlan() {
    Agent->InterruptCurrentPlan();
    Agent->TryRequestNewPlan(true);
}

}  // namespace game
