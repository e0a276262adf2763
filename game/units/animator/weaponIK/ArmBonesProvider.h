/*
 * Gives weapon code the bones of both arms and an aligner for each, behind an interface that hides
 * where they come from. The implementation here is a component that reads them from a humanoid
 * animator.
 */
#pragma once
#include <optional>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/units/animator/weaponIK/ArmAimAlign.h"

namespace engine {
class Animator;
}

namespace game {

// Callers must expect nullptr from the bone getters: a skin may lack an animator or a bone.
class IArmBonesProvider {
public:
    virtual ~IArmBonesProvider() = default;
    virtual Transform* leftHand() const = 0;
    virtual Transform* rightHand() const = 0;
    virtual Transform* rightLowerArm() const = 0;
    virtual Transform* leftLowerArm() const = 0;
    virtual Transform* rightUpperArm() const = 0;
    virtual Transform* leftUpperArm() const = 0;
    virtual ArmAimAlign* GetAimAlign(bool isLeftHand) = 0;
    virtual Transform* GetUpper(bool isUsingLeftHand) const = 0;
};

class ArmBonesProvider : public Component, public IArmBonesProvider {
public:
    Transform* leftHand() const override;
    Transform* rightHand() const override;
    Transform* rightLowerArm() const override;
    Transform* leftLowerArm() const override;
    Transform* rightUpperArm() const override;
    Transform* leftUpperArm() const override;
    ArmAimAlign* GetAimAlign(bool isLeftHand) override;  // nullptr without arms
    Transform* GetUpper(bool isUsingLeftHand) const override;

private:
    Animator* Source() const;

    Ref<Animator> animator;  // none: the one on the same object
    // Empty until GetAimAlign first finds the arms. The pointers it returns lead in here, so they
    // end with this component.
    std::optional<ArmAimAlign> _leftAimAlign, _rightAimAlign;

    DESCRIBED(ArmBonesProvider)
};

}  // namespace game
