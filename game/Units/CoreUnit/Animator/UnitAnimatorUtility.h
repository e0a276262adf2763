/*
 * Collects the texts, hashes and speed values through which code drives the animators of people,
 * plus the helpers for vehicle seats. Some parameters appear twice, once as text and once as a
 * hash of the same text, so both spellings have to change together. The animator's own parameter
 * names must match these texts.
 */
#pragma once
#include "engine/animation/AnimatorController.h"
#include "game/Vehicles/SeatType.h"

namespace game {
using namespace engine;

// Forward declarations are enough, as SetInVehicle takes only pointers to these two.
class IUnitAnimator;
class IVehicleSeatPlace;

/// The names that the animators of people know.
struct UnitAnimatorUtility {
    // The three speeds are even steps of 0.5, so a value such as 0.75 lies halfway between walking
    // and running.
    static constexpr float walkSpeed = 0.5f;
    static constexpr float runningSpeed = 1.0f;
    static constexpr float sprintSpeed = 1.5f;
    static constexpr const char* OnlyArmsLayerName = "OnlyArms";  // the upper body

    static constexpr const char* hitTrigger = "Hit";
    // Same text as HitIndexParameterHash below; changing one alone would make text and hash
    // address different parameters.
    static constexpr const char* hitTriggerIndex = "HitId";
    static constexpr const char* deathStateParameter = "Death";
    // The field name and the text differ here: the animator has to know DeathTrigger, without the
    // 2.
    static constexpr const char* deathTrigger2 = "DeathTrigger";
    static constexpr const char* deathType = "DeathType";
    static constexpr const char* standUpTrigger = "StandUp";
    static constexpr const char* RandomIdleTrigger = "RandomIdleTrigger";
    static constexpr const char* RandomIdleTriggerId = "RandomIdle_ID";
    static constexpr const char* MoveSetID = "MoveSet_ID";
    static constexpr const char* IdleSetID = "IdleSet_ID";
    // The text is RotateDirection; the IsRight part exists only in the field name.
    static constexpr const char* RotateDirectionIsRight = "RotateDirection";
    static constexpr const char* RotationStartTrigger = "StartRotate";
    static constexpr const char* Falling = "Falling";
    static constexpr const char* OnRope = "OnRope";
    static constexpr const char* MoveSideName = "MoveSide";
    static constexpr const char* MoveForward = "MoveForward";
    static constexpr const char* ForwardTilt = "ForwardTilt";
    // Shares its text with FreeSpeedScaleHash, although the field says FreeMoveSpeedScale.
    static constexpr const char* FreeMoveSpeedScale = "FreeSpeedScale";
    static constexpr const char* StrafeSpeedScale = "StrafeSpeedScale";
    static constexpr const char* InterruptFullBodyTrigger = "InterruptFullBody";

    // Hashes are computed once, when the program initialises its statics, so setting a parameter
    // each frame need not hash its text again. Being inline, each has a single definition for all
    // files that include this header.
    inline static const int DeathTypeParameterHash = NameHash("DeathType");
    inline static const int HitIndexParameterHash = NameHash("HitId");
    inline static const int IsFallingParameterHash = NameHash("Falling");
    inline static const int OnRopeParameterHash = NameHash("OnRope");
    // This text, like isGrounded and isOnPillar below, starts with a small letter, unlike the
    // other hashed names.
    inline static const int IsRunParameterHash = NameHash("isRun");
    inline static const int IsGroundedParameterHash = NameHash("isGrounded");
    inline static const int IsOnPillarParameterHash = NameHash("isOnPillar");
    inline static const int DeathParameterHash = NameHash("Death");
    inline static const int MovementSpeedCorrectorParameterHash = NameHash("MoveSpeedCorrector");
    inline static const int MoveSideHash = NameHash("MoveSide");
    inline static const int MoveForwardHash = NameHash("MoveForward");
    inline static const int ForwardTiltNameParameterHash = NameHash("ForwardTilt");
    inline static const int RandomIdleTriggerIDHash = NameHash("RandomIdle_ID");
    inline static const int IdleSetIDHash = NameHash("IdleSet_ID");
    inline static const int MoveSetIDHash = NameHash("MoveSet_ID");
    // The hashed text decides which parameter is meant, not the field name: this one addresses
    // IsCrouching.
    inline static const int CrouchAnimationKey = NameHash("IsCrouching");
    inline static const int IsStrafeParameterHash = NameHash("IsStrafing");
    inline static const int RotationMagnitudeHash = NameHash("RotationMagnitude");
    inline static const int InputMagnitudeHash = NameHash("InputMagnitude");
    inline static const int FreeSpeedScaleHash = NameHash("FreeSpeedScale");
    inline static const int StrafeSpeedScaleHash = NameHash("StrafeSpeedScale");
    inline static const int IsShockedHash = NameHash("IsShocked");
    inline static const int ShockIdHash = NameHash("ShockId");
    inline static const int InPanicHash = NameHash("IsPanicked");
    inline static const int PanicSetIdHash = NameHash("PanicSetId");
    inline static const int JumpUpTriggerHash = NameHash("JumpUp");
    inline static const int JumpUpTriggerIdHash = NameHash("JumpUpId");
    inline static const int IsDancingTriggerHash = NameHash("IsDancing");
    inline static const int InVehicle = NameHash("InVehicle");
    inline static const int VehicleType = NameHash("VehicleType");
    inline static const int InterruptFullBody = NameHash("InterruptFullBody");

    static void SetInVehicle(IUnitAnimator* unitAnimator, bool inVehicle, const IVehicleSeatPlace* seatPlace);
    // Low seats give 2 and every other seat type gives 0; the driver's place makes no difference
    // to the result.
    static int ToVehicleType(SeatType seatType, bool /*isDriverPlace*/) { return seatType == SeatType::Low ? 2 : 0; }
};

}  // namespace game
