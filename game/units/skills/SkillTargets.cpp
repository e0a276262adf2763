/*
 * Works out where a skill is aimed from the body of a unit.
 */
#include "game/units/skills/SkillTargets.h"

#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"

namespace game {

// With a Forward of length 1, an owner at (2, 0, 3) that faces +x gives (3, 0, 3).
Vector3 EmptySkillTarget::TargetPosition() const { return _owner->Body()->Position() + _owner->Body()->Forward(); }

// Unlike Target, this needs the unit to exist; HasTarget tells whether it does.
Vector3 UnitSkillTarget::TargetPosition() const { return _unit->Body()->ColliderCenter(); }
Transform* UnitSkillTarget::Target() const { return _unit ? _unit->Body()->Transform() : nullptr; }

}  // namespace game
