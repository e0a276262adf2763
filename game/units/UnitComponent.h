#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class IUnit;

/// A part of a unit, on its object or below it.
class UnitComponent : public Component {
public:
    IUnit* Unit() const;

protected:
    mutable Ref<IUnit> _unit;

private:
    DESCRIBED(UnitComponent)
};

}  // namespace game
