#pragma once
#include "engine/base/AnimationCurve.h"
#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "game/units/skills/PassiveSkillModel.h"

namespace engine {
class Material;
}

namespace game {

/// An energy shield around the unit's body.
struct EnergyShieldEffectPassiveSkillModel : PassiveSkillModel {
    std::shared_ptr<IPassiveSkill> CreateSkill(IUnit* unit, IObjectResolver& resolver) const override;

    float appearDuration = 0;        // s
    AnimationCurve appearIntensity;  // over the share of appearDuration
    Color color;
    const Material* material = nullptr;

    DESCRIBED(EnergyShieldEffectPassiveSkillModel)
};

/// Marks a part of a skin that such effects leave out.
class SkipMeshForCameraEffect : public Component {
    DESCRIBED(SkipMeshForCameraEffect)
};

}  // namespace game
