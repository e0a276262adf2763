#include "game/Units/CoreUnit/UnitComponent.h"

#include "engine/scene/SceneObject.h"
#include "game/Units/CoreUnit/IUnit.h"

namespace game {

DESCRIBE(UnitComponent, _unit)

IUnit* UnitComponent::Unit() const {
    if (_unit == nullptr && !IsEnded()) _unit = Object().GetInParents<IUnit>(true);
    return _unit.Get();
}

}  // namespace game
