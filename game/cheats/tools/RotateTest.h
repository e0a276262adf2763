#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// Makes its unit face a place, also while it may not move.
class rotateTest : public Component {
public:
    Vector3 dir{0};  // the place

protected:
    void OnEnabled() override;
    DESCRIBED(rotateTest)
};

}  // namespace game
