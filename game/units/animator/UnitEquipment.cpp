/*
 * Gives a skin one weapon slot, making it under the right hand if none was set.
 */
#include "game/units/animator/UnitEquipment.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

namespace game {

Transform* UnitEquipment::GetWeaponSlot(std::string_view) const { return weaponSlot.Get(); }

void UnitEquipment::InitializeSlot() {
    // A slot that is already set stays, and a second call doesn't make another.
    if (weaponSlot != nullptr) return;
    const Animator* animator = Object().Get<Animator>();
    Transform* hand = animator == nullptr ? nullptr : animator->Bone(HumanBone::RightHand);
    if (hand != nullptr) weaponSlot = &SceneObject::Create("WeaponSlot", hand)->GetTransform();
}

DESCRIBE(UnitEquipment, weaponSlot)

}  // namespace game
