/*
 * Watches one transform and one kind of activity and reports through an event whether the place
 * should be active. Two inputs drive it: a subscription that forces the state off as soon as the
 * activity starts, and a routine that compares the distance each frame while no such activity
 * runs. Both go through SetIsActive, which drops repeats.
 */
#include "game/world/activators/DistanceAndActivityBasedActivator.h"

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"

namespace game {

DistanceAndActivityBasedActivator::DistanceAndActivityBasedActivator(
    IGlobalActivitiesProvider* globalActivitiesProvider, Vector3 anchorPosition, Transform* observableTransform,
    float acceptDistance, float disableDistance, GameplayActivityType conflictedActivity)
    : _anchorPosition(anchorPosition),
      _observableTransform(observableTransform),
      _acceptDistance(acceptDistance),
      _disableDistance(disableDistance),
      _disposable(SubscribeToActivity(*globalActivitiesProvider, conflictedActivity)) {
    _routine = CheckDistance();
    _routine.Start(*this);
}

Subscription DistanceAndActivityBasedActivator::SubscribeToActivity(IGlobalActivitiesProvider& activities,
                                                                    GameplayActivityType conflictedActivity) {
    // One handler serves the three kinds. A challenge reports an optional value, so it is wrapped
    // below and a missing value counts as not running. Outpost has no subscription and ends in the
    // exception, which leaves the constructor.
    const Delegate<void(const bool&)> changed{
        this, [this](const bool& isRunning) { OnConflictedActivityChanged(isRunning); }};
    switch (conflictedActivity) {
        case GameplayActivityType::Mission:
            return activities.IsMissionRunning().Subscribe(changed);
        case GameplayActivityType::Encounter:
            return activities.IsEncounterRunning().Subscribe(changed);
        case GameplayActivityType::Challenge:
            return activities.IsChallengeRunning().Subscribe(
                {this, [changed](const std::optional<bool>& isRunning) { changed(isRunning.value_or(false)); }});
        case GameplayActivityType::Outpost:
            break;
    }
    throw ArgumentOutOfRangeError("conflictedActivity");
}

void DistanceAndActivityBasedActivator::SetIsActive(bool isActive) {
    if (isActive == _isActive) return;
    _isActive = isActive;
    // The field is set before the event, so a listener that asks IsActive() gets the new state.
    _onChangeState(isActive);
}

void DistanceAndActivityBasedActivator::OnConflictedActivityChanged(bool isRunning) {
    _isConflictedActivityRunning = isRunning;
    // The end of the activity only clears the flag; the next distance check decides whether to
    // switch on again.
    if (isRunning) SetIsActive(false);
}

Routine DistanceAndActivityBasedActivator::CheckDistance() {
    while (true) {
        // The wait comes first because of the continue below: without a wait on that path the loop
        // would never give the frame back.
        co_await NextFrame{};
        if (_isConflictedActivityRunning || !_observableTransform) continue;
        const float distance = Distance(_anchorPosition, _observableTransform->Position());
        // With 50 and 70 m, it switches on at 50, stays on at 60 and goes off at 70; coming back,
        // 60 is not enough. The accept distance must be the smaller one, or the state would flip
        // every frame between them.
        if (_isActive ? distance >= _disableDistance : distance <= _acceptDistance) SetIsActive(!_isActive);
    }
}

void DistanceAndActivityBasedActivator::Dispose() {
    // Stops both inputs but leaves the last state as it is and sends no event.
    _disposable.End();
    _routine.Stop();
}

}  // namespace game
