/*
 * Implements triggers that react when a collider belonging to the player enters. The base class
 * filters out other colliders and hands over to the derived trigger, which switches an object,
 * drives an animator or turns objects. The two animated triggers run as routines spread over
 * frames and set a flag at the first entry, so later entries do nothing.
 */
#include "game/activities/missions/stages/babayka/PlayerTriggers.h"

#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/activities/missions/environment/UnitDetection.h"

namespace game {

DESCRIBE(AbstractPlayerTrigger)
DESCRIBE_DERIVED(PlayerTrigger, AbstractPlayerTrigger)
DESCRIBE_DERIVED(ActivateGameObjectTrigger, AbstractPlayerTrigger, target, activate)
DESCRIBE(LaunchAnimationData, Name, Value)
DESCRIBE_DERIVED(LaunchAnimationTrigger, AbstractPlayerTrigger, animator, duration, dataSet)
DESCRIBE(LaunchRotationAnimationData, transform, targetRotation, speed, preDelay)
DESCRIBE_DERIVED(LaunchRotationAnimationTrigger, AbstractPlayerTrigger, dataSet)

void AbstractPlayerTrigger::OnTriggerEntered(Collider& /*own*/, Collider& other) {
    if (UnitDetection::FindPlayer(other) != nullptr) OnPlayerEntered();
}

void ActivateGameObjectTrigger::OnPlayerEntered() { target->SetActive(activate); }

void LaunchAnimationTrigger::OnPlayerEntered() {
    // The exchange sets the flag and returns its old value in one step, so only the first entry
    // starts the routine.
    if (!std::exchange(_isLaunched, true)) StartRoutine(Drive());
}

Routine LaunchAnimationTrigger::Drive() {
    for (float elapsed = 0; elapsed < duration;) {
        elapsed += Clock::Delta();
        for (const LaunchAnimationData& data : dataSet) {
            // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4. The values are set
            // again each frame until the duration has passed; a duration of 0 sets nothing.
            animator->SetFloat(NameHash(data.Name), static_cast<float>(RoundHalfEven(data.Value)));
        }
        co_await NextFrame{};
    }
}

void LaunchRotationAnimationTrigger::OnPlayerEntered() {
    if (!std::exchange(_isLaunched, true)) StartRoutine(Launch());
}

Routine LaunchRotationAnimationTrigger::Launch() {
    for (int i = 0; i < static_cast<int>(dataSet.size()); ++i) {
        co_await Seconds{dataSet[i].preDelay};
        // Starts the turn without waiting for it, so turns can overlap. Delays of 1 and 2 s start
        // the turns at 1 and 3 s.
        StartRoutine(Turn(i));
    }
}

Routine LaunchRotationAnimationTrigger::Turn(int index) {
    // Refers into dataSet across frames, so the list must not change while a turn is running.
    const LaunchRotationAnimationData& data = dataSet[index];
    // Taken once, so each step blends from the same start and not from the previous step's result.
    const Quaternion start = data.transform->LocalRotation();
    for (float share = 0; share < 1;) {
        // A speed of 0.5 takes about 2 s. The speed must be above 0, or the share never reaches 1
        // and the loop does not end.
        share += Clock::Delta() * data.speed;
        data.transform->SetLocalRotation(Slerp(start, data.targetRotation, share));
        co_await NextFrame{};
    }
}

}  // namespace game
