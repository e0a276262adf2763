#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// On the camera of a scene that can also be looked at alone: it goes when the game has brought its own.
class SpareCamera : public Component {
protected:
    void OnCreated() override;
    DESCRIBED(SpareCamera)
};

}  // namespace engine
