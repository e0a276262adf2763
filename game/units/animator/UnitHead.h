#pragma once
#include "engine/animation/HumanBone.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"

namespace game {
using namespace engine;

/// Finds a unit's head, for things shown above it. The head may appear later, and change with the skin.
class UnitHead {
public:
    explicit UnitHead(IUnit* unit) : _unit(unit) {}
    Vector3 FindPosition() {  // zero while there is none
        if (!_head && _unit && _unit->HasAnimator()) _head = _unit->Animator()->GetBone(HumanBone::Head);
        return _head ? _head->Position() : Vector3{0};
    }

private:
    Ref<IUnit> _unit;
    Ref<Transform> _head;
};

}  // namespace game
