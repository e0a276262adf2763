/*
 * Maps limb goals to bones, and switches a person's animator and ragdoll between being on foot and
 * in a vehicle.
 */
#include "game/units/animator/UnitAnimatorUtility.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Layers.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

HumanBone UnitAnimatorUtility::GetBone(LimbGoal goal) {
    switch (goal) {
        case LimbGoal::LeftFoot:
            return HumanBone::LeftFoot;
        case LimbGoal::RightFoot:
            return HumanBone::RightFoot;
        case LimbGoal::LeftHand:
            return HumanBone::LeftHand;
        case LimbGoal::RightHand:
            return HumanBone::RightHand;
    }
    // Reached only by a value outside the four above, such as one cast from an int.
    return HumanBone::Chest;
}

void UnitAnimatorUtility::SetInVehicle(IUnitAnimator* unitAnimator, bool inVehicle,
                                       const IVehicleSeatPlace* seatPlace) {
    if (IRagdoll* ragdoll = unitAnimator->Ragdoll()) {
        ragdoll->SetLayer(static_cast<int>(inVehicle ? Layer::SkillUsing : Layer::Ragdoll));
    }
    if (inVehicle) {
        // The seat is read only on the way in, so seatPlace may be null on the way out. The type
        // is set before the InVehicle flag, so it is already there when the flag changes.
        int type = ToVehicleType(seatPlace->SeatType(), seatPlace->ControlsAvailable());
        unitAnimator->SetAnimatorFloat(VehicleType, static_cast<float>(type));
    }
    unitAnimator->SetAnimatorBool(InVehicle, inVehicle);
    if (engine::Animator* animator = unitAnimator->AnimatorController()) {
        animator->SetLayerWeight(FullBodyLayer, inVehicle ? 0.0f : 1.0f);
    }
}

}  // namespace game
