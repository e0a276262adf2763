#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Turns its unit towards a place, even while the unit can't move.
class rotateTest : public Component {
public:
    Vector3 dir{0};  // the place

protected:
    void OnEnabled() override;
    DESCRIBED(rotateTest)
};

}  // namespace game
