#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/Ids.h"
#include "game/common/input/InputActionId.h"
#include "game/common/tweens/FloatTransition.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/body/IUnitBody.h"

namespace game {
using namespace engine;

class IUnit;

// Settings for the movement states, and for which state machine a unit gets.

struct KorvexGroundedMovementStateSettings {
    Vector2 switchToSpecialIdleDelay{2, 10};  // minimum and maximum, seconds

    DESCRIBED(KorvexGroundedMovementStateSettings)
};
struct KorvexFreeFallMovementStateSettings {
    DESCRIBED(KorvexFreeFallMovementStateSettings)
};

struct FreeFallLandingConfig {
    float HeightForLanding = 0;
    AnimatorTriggerInfo LandingAnimation;
    bool IsCrouchOnComplete = false;
    float HorizontalSpeedScaler = 0;
    float AnimationDurationScale = 0;

    DESCRIBED(FreeFallLandingConfig)
};
struct FreeFallMoveStateSettings {
    const FreeFallLandingConfig& GetLandingConfig(float fallingState, float speed) const {
        bool isFast = fallingState >= FastLandingFallingState;
        if (speed >= RunSpeed) return isFast ? FastLandingRunConfig : SlowLandingRunConfig;
        return isFast ? FastLandingConfig : SlowLandingConfig;
    }

    AnimationCurve FallingStateVelocityPattern;  // maps the normalised speed at touchdown to the falling state
    float FastLandingFallingState = 0;           // from this value on, a landing counts as fast
    float RunSpeed = 0;                          // m/s; from this speed on, the running variants play
    FreeFallLandingConfig SlowLandingConfig;
    FreeFallLandingConfig SlowLandingRunConfig;
    FreeFallLandingConfig FastLandingConfig;
    FreeFallLandingConfig FastLandingRunConfig;

    DESCRIBED(FreeFallMoveStateSettings)
};

struct KorvexRagdollMovementStateSettings {
    float periodCheckingStabilization = 0;  // seconds between checks whether it is at rest
    float maxRagdolledTime = 0;             // seconds; after that it stands up in any case
    AnimatorTriggerInfo standUpAnimationBack;
    AnimatorTriggerInfo standUpAnimationForward;

    DESCRIBED(KorvexRagdollMovementStateSettings)
};
struct SitToVehicleStateSettings {
    AnimatorTriggerInfo sitToCarAnimation;

    DESCRIBED(SitToVehicleStateSettings)
};
struct LeaveVehicleStateSettings {
    float minimalSpeedForRagdoll = 0;  // km/h
    float ragdollForce = 1;

    DESCRIBED(LeaveVehicleStateSettings)
};
struct KorvexGodModeMovementStateSettings {
    float turnBodySpeed = 0;  // degrees per second
    InputActionId moveUp;
    InputActionId moveDown;
    float acceleration = 0;                 // m/s²
    float verticalSpeed = 0;                // m/s
    float horizontalSpeed = 0;              // m/s
    float ignoreVerticalMovementAngle = 0;  // degrees

    DESCRIBED(KorvexGodModeMovementStateSettings)
};

struct FallControllableMovementStateSettings {
    float fallSpeed = 0;        // m/s
    float horizontalSpeed = 0;  // m/s
    float acceleration = 0;     // m/s²
    FloatTransitionSettings velocityTransitionSettings;
    float turnBodySpeed = 0;  // degrees per second
    std::string startFallParameterTrigger;
    FloatTransitionSettings inertiaTransitionSettings;
    CharacterControllerConfig colliderConfig;

    DESCRIBED(FallControllableMovementStateSettings)
};

struct ThirdPersonMovementSettings {
    FreeFallMoveStateSettings freeFallSettings;
    KorvexGroundedMovementStateSettings KorvexGroundedMoveSettings;
    KorvexRagdollMovementStateSettings KorvexRagdollMovementSettings;
    KorvexFreeFallMovementStateSettings KorvexFreeFallMoveSettings;
    SitToVehicleStateSettings sitToVehicleSettings;
    game::LeaveVehicleStateSettings KorvexLeaveVehicleStateSettings;
    game::KorvexGodModeMovementStateSettings KorvexGodModeMovementStateSettings;
    const FallControllableMovementStateSettings* TornadoChallengeStateSettings = nullptr;

    DESCRIBED(ThirdPersonMovementSettings)
};

enum class MovementStateMachineFactoryType { KorvexHuman };
DESCRIBE_ENUM(MovementStateMachineFactoryType, KorvexHuman)
struct UnitMovementFactoryTypeContainer {
    UnitId Id;
    MovementStateMachineFactoryType FactoryType = MovementStateMachineFactoryType::KorvexHuman;
    std::optional<ThirdPersonMovementSettings> Settings;

    DESCRIBED(UnitMovementFactoryTypeContainer)
};

class IMovementStateMachineFactoryConfiguration {
public:
    virtual ~IMovementStateMachineFactoryConfiguration() = default;
    virtual const ThirdPersonMovementSettings& GetStateMachineSettings(IUnit* unit) const = 0;
    virtual MovementStateMachineFactoryType GetStateMachineFactoryType(IUnit* unit) const = 0;
};
struct MovementStateMachineFactoryConfiguration : IMovementStateMachineFactoryConfiguration {
    const ThirdPersonMovementSettings& GetStateMachineSettings(IUnit* unit) const override;
    MovementStateMachineFactoryType GetStateMachineFactoryType(IUnit* unit) const override;

    std::vector<UnitMovementFactoryTypeContainer> unitMovementFactoryTypeSet;  // presets with another type
    MovementStateMachineFactoryType playerBaseFactoryType = MovementStateMachineFactoryType::KorvexHuman;
    MovementStateMachineFactoryType enemyBaseFactoryType = MovementStateMachineFactoryType::KorvexHuman;
    ThirdPersonMovementSettings enemyBaseFactorySettings;
    ThirdPersonMovementSettings playerBaseFactorySettings;

    DESCRIBED(MovementStateMachineFactoryConfiguration)
};

}  // namespace game
