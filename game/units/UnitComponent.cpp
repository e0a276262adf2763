#include "game/units/UnitComponent.h"

#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"

namespace game {

DESCRIBE(UnitComponent, _unit)

IUnit* UnitComponent::Unit() const {
    if (_unit == nullptr && !IsEnded()) _unit = Object().GetInParents<IUnit>(true);
    return _unit.Get();
}

}  // namespace game
