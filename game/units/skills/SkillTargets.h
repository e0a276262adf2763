/*
 * Offers two kinds of skill target, one for skills used without a target and one for a unit. Both
 * work out the position when asked, so it follows the unit as it moves.
 */
#pragma once
#include "engine/base/Ref.h"
#include "game/units/skills/ISkillTarget.h"

namespace game {

class IUnit;

/// A place one step in front of the skill's owner.
class EmptySkillTarget final : public ISkillTarget {
public:
    explicit EmptySkillTarget(IUnit* owner) : _owner(owner) {}
    Vector3 TargetPosition() const override;
    Transform* Target() const override { return nullptr; }
    bool HasTarget() const override { return false; }
    // Fixed here, while UnitSkillTarget lets it be set.
    bool IsCameraRotationBlocked() const override { return true; }

private:
    Ref<IUnit> _owner;
};

// Aims at the centre of a unit's collider. If the unit is missing, HasTarget is false and Target
// gives nullptr.
class UnitSkillTarget final : public ISkillTarget {
public:
    explicit UnitSkillTarget(IUnit* unit) : _unit(unit) {}
    Vector3 TargetPosition() const override;
    Transform* Target() const override;
    bool HasTarget() const override { return _unit != nullptr; }
    bool IsCameraRotationBlocked() const override { return _isCameraRotationBlocked; }
    void SetBlockCameraRotation(bool isBlocked) { _isCameraRotationBlocked = isBlocked; }
    IUnit* Unit() const { return _unit.Get(); }

private:
    Ref<IUnit> _unit;
    bool _isCameraRotationBlocked = false;
};

}  // namespace game
