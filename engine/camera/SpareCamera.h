#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// For the camera of a scene that can also be viewed on its own: it is removed once the game has its own.
class SpareCamera : public Component {
protected:
    void OnCreated() override;
    DESCRIBED(SpareCamera)
};

}  // namespace engine
