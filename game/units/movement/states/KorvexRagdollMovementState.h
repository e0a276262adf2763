#pragma once
#include "engine/loop/Routine.h"
#include "game/units/movement/states/AbstractKorvexMovementState.h"
#include "game/units/movement/states/MovementStateSettings.h"

namespace game {

class ICoroutineContainer;
class IRagdoll;

/// The body follows the limp limbs until they come to rest, then stands up: beside a car, not under it.
class KorvexRagdollMovementState final : public AbstractKorvexMovementState<KorvexRagdollMovementStateSettings> {
public:
    KorvexRagdollMovementState(IUnit* unit, const KorvexRagdollMovementStateSettings& config);
    ~KorvexRagdollMovementState();
    void Enter() override;
    void Exit() override;
    void Move(Vector3 moveDirection, Vector3 lookDirection, float deltaTime) override;

private:
    Routine BlendToAnim();

    ICoroutineContainer* _blendToAnimRoutine;
    float _periodCheckingStabilization = 0;  // s since the last check
    float _ragdolledTime = 0;                // s
    IRagdoll* _ragdoll = nullptr;
};

}  // namespace game
