/*
 * Collects the parameter names, hashes, layers and speeds with which code addresses people's
 * animators, along with a few helpers. Parameters are given as text or as a hash of that text,
 * some in both forms. The texts have to match the parameters in the animator controllers, since
 * nothing here checks them. SetInVehicle uses the vehicle constants and turns a seat into a number
 * through ToVehicleType.
 */
#pragma once
#include "engine/animation/AnimatorController.h"
#include "engine/animation/HumanBone.h"
#include "game/vehicles/seats/SeatType.h"

namespace game {
using namespace engine;

// Only pointers to these are used here, so their headers aren't needed.
class IUnitAnimator;
class IVehicleSeatPlace;

/// The names used by people's animators.
struct UnitAnimatorUtility {
    // Evenly spaced: running is twice the walking value and sprinting three times.
    static constexpr float walkSpeed = 0.5f;
    static constexpr float runningSpeed = 1.0f;
    static constexpr float sprintSpeed = 1.5f;
    static constexpr const char* OnlyArmsLayerName = "OnlyArms";  // the upper body
    // An index, while the layer above goes by name: reordering the layers in a controller changes
    // what this points to.
    static constexpr int FullBodyLayer = 4;                       // doesn't play in vehicles

    // This trigger has variants; the next parameter holds the index of the one to play.
    static constexpr const char* hitTrigger = "Hit";
    static constexpr const char* hitTriggerIndex = "HitId";
    // Death and DeathTrigger are two different parameters; of the two, only Death also has a hash
    // below.
    static constexpr const char* deathStateParameter = "Death";
    static constexpr const char* deathTrigger2 = "DeathTrigger";
    static constexpr const char* deathType = "DeathType";
    static constexpr const char* standUpTrigger = "StandUp";
    static constexpr const char* RandomIdleTrigger = "RandomIdleTrigger";
    static constexpr const char* RandomIdleTriggerId = "RandomIdle_ID";
    static constexpr const char* MoveSetID = "MoveSet_ID";
    static constexpr const char* IdleSetID = "IdleSet_ID";
    static constexpr const char* RotateDirectionIsRight = "RotateDirection";
    static constexpr const char* RotationStartTrigger = "StartRotate";
    static constexpr const char* Falling = "Falling";
    static constexpr const char* OnRope = "OnRope";
    static constexpr const char* MoveSideName = "MoveSide";
    static constexpr const char* MoveForward = "MoveForward";
    static constexpr const char* ForwardTilt = "ForwardTilt";
    static constexpr const char* FreeMoveSpeedScale = "FreeSpeedScale";
    static constexpr const char* StrafeSpeedScale = "StrafeSpeedScale";
    static constexpr const char* InterruptFullBodyTrigger = "InterruptFullBody";

    // Worked out from the text at compile time, so code can pass a number instead of a string.
    // Where a name also stands above as text, such as HitId, both places have to change together.
    static constexpr int DeathTypeParameterHash = NameHash("DeathType");
    static constexpr int HitIndexParameterHash = NameHash("HitId");
    static constexpr int IsFallingParameterHash = NameHash("Falling");
    static constexpr int OnRopeParameterHash = NameHash("OnRope");
    // This one and the next two begin with a small letter, unlike the rest; keep the controller's
    // spelling.
    static constexpr int IsRunParameterHash = NameHash("isRun");
    static constexpr int IsGroundedParameterHash = NameHash("isGrounded");
    static constexpr int IsOnPillarParameterHash = NameHash("isOnPillar");
    static constexpr int DeathParameterHash = NameHash("Death");
    static constexpr int MovementSpeedCorrectorParameterHash = NameHash("MoveSpeedCorrector");
    static constexpr int MoveSideHash = NameHash("MoveSide");
    static constexpr int MoveForwardHash = NameHash("MoveForward");
    static constexpr int ForwardTiltNameParameterHash = NameHash("ForwardTilt");
    static constexpr int RandomIdleTriggerIDHash = NameHash("RandomIdle_ID");
    static constexpr int IdleSetIDHash = NameHash("IdleSet_ID");
    static constexpr int MoveSetIDHash = NameHash("MoveSet_ID");
    static constexpr int CrouchAnimationKey = NameHash("IsCrouching");
    static constexpr int IsStrafeParameterHash = NameHash("IsStrafing");
    static constexpr int RotationMagnitudeHash = NameHash("RotationMagnitude");
    static constexpr int InputMagnitudeHash = NameHash("InputMagnitude");
    static constexpr int FreeSpeedScaleHash = NameHash("FreeSpeedScale");
    static constexpr int StrafeSpeedScaleHash = NameHash("StrafeSpeedScale");
    static constexpr int IsShockedHash = NameHash("IsShocked");
    static constexpr int ShockIdHash = NameHash("ShockId");
    static constexpr int InPanicHash = NameHash("IsPanicked");
    static constexpr int PanicSetIdHash = NameHash("PanicSetId");
    static constexpr int JumpUpTriggerHash = NameHash("JumpUp");
    static constexpr int JumpUpTriggerIdHash = NameHash("JumpUpId");
    static constexpr int IsDancingTriggerHash = NameHash("IsDancing");
    // SetInVehicle sets this as a bool and VehicleType as a float, so the controller's parameters
    // have to be of those kinds.
    static constexpr int InVehicle = NameHash("InVehicle");
    static constexpr int GetsIntoVehicle = NameHash("GetsIntoVehicle");
    static constexpr int VehicleType = NameHash("VehicleType");
    static constexpr int InterruptFullBody = NameHash("InterruptFullBody");

    static HumanBone GetBone(LimbGoal goal);  // the chest for any other value
    static void SetInVehicle(IUnitAnimator* unitAnimator, bool inVehicle, const IVehicleSeatPlace* seatPlace);
    // A low seat gives 2 and any other 0; the driver's place makes no difference.
    static int ToVehicleType(SeatType seatType, bool /*isDriverPlace*/) { return seatType == SeatType::Low ? 2 : 0; }
};

}  // namespace game
