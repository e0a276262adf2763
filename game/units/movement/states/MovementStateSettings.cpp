#include "game/units/movement/states/MovementStateSettings.h"

#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/stats/IUnitStats.h"

namespace game {

DESCRIBE(KorvexGroundedMovementStateSettings, switchToSpecialIdleDelay)
DESCRIBE(KorvexFreeFallMovementStateSettings)
DESCRIBE(FreeFallLandingConfig, HeightForLanding, LandingAnimation, IsCrouchOnComplete, HorizontalSpeedScaler,
         AnimationDurationScale)
DESCRIBE(FreeFallMoveStateSettings, FallingStateVelocityPattern, FastLandingFallingState, RunSpeed, SlowLandingConfig,
         SlowLandingRunConfig, FastLandingConfig, FastLandingRunConfig)
DESCRIBE(KorvexRagdollMovementStateSettings, periodCheckingStabilization, maxRagdolledTime, standUpAnimationBack,
         standUpAnimationForward)
DESCRIBE(SitToVehicleStateSettings, sitToCarAnimation)
DESCRIBE(LeaveVehicleStateSettings, minimalSpeedForRagdoll, ragdollForce)
DESCRIBE(KorvexGodModeMovementStateSettings, turnBodySpeed, moveUp, moveDown, acceleration, verticalSpeed,
         horizontalSpeed, ignoreVerticalMovementAngle)
DESCRIBE(FallControllableMovementStateSettings, fallSpeed, horizontalSpeed, acceleration, velocityTransitionSettings,
         turnBodySpeed, startFallParameterTrigger, inertiaTransitionSettings, colliderConfig)
DESCRIBE(ThirdPersonMovementSettings, freeFallSettings, KorvexGroundedMoveSettings, KorvexRagdollMovementSettings,
         KorvexFreeFallMoveSettings, sitToVehicleSettings, KorvexLeaveVehicleStateSettings,
         KorvexGodModeMovementStateSettings, TornadoChallengeStateSettings)
DESCRIBE(UnitMovementFactoryTypeContainer, Id, FactoryType, Settings)
DESCRIBE(MovementStateMachineFactoryConfiguration, unitMovementFactoryTypeSet, playerBaseFactoryType,
         enemyBaseFactoryType, enemyBaseFactorySettings, playerBaseFactorySettings)

namespace {

const UnitMovementFactoryTypeContainer* Find(const std::vector<UnitMovementFactoryTypeContainer>& containers,
                                             IUnit* unit) {
    const UnitPreset* preset = unit->Stats() != nullptr ? unit->Stats()->Preset() : nullptr;
    if (preset == nullptr) return nullptr;
    for (const UnitMovementFactoryTypeContainer& container : containers) {
        if (container.Id == preset->Id()) return &container;
    }
    return nullptr;
}

}  // namespace

const ThirdPersonMovementSettings& MovementStateMachineFactoryConfiguration::GetStateMachineSettings(
    IUnit* unit) const {
    const UnitMovementFactoryTypeContainer* own = Find(unitMovementFactoryTypeSet, unit);
    if (own != nullptr && own->Settings.has_value()) return *own->Settings;
    return unit->IsPlayer() ? playerBaseFactorySettings : enemyBaseFactorySettings;
}

MovementStateMachineFactoryType MovementStateMachineFactoryConfiguration::GetStateMachineFactoryType(
    IUnit* unit) const {
    const UnitMovementFactoryTypeContainer* own = Find(unitMovementFactoryTypeSet, unit);
    if (own != nullptr) return own->FactoryType;
    return unit->IsPlayer() ? playerBaseFactoryType : enemyBaseFactoryType;
}

}  // namespace game
