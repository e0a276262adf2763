/*
 * Maps a limb goal to the humanoid bone at the end of that limb. A value outside the four cases
 * gives Chest.
 */
#include "game/Units/CoreUnit/Animator/UnitAnimatorUtility.h"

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
    return HumanBone::Chest;
}

}  // namespace game
