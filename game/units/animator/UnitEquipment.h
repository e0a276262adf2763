#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/units/animator/IUnitAnimator.h"

namespace game {

/// Where a skin holds its weapon: one slot for all types, in the right hand unless the template names another bone.
class UnitEquipment : public Component, public IUnitEquipment {
public:
    Transform* GetWeaponSlot(std::string_view weaponType) const override;
    void InitializeSlot();

    Ref<Transform> weaponSlot;

protected:
    void OnCreated() override { InitializeSlot(); }

private:
    DESCRIBED(UnitEquipment)
};

}  // namespace game
