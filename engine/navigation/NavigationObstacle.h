#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

/// Enabled, and after it moved: cut out of the ground. Who walks plans anew after each change.
class NavigationObstacle : public Component {
public:
    Vector3 Centre{0};
    Vector3 HalfSize{1};

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    std::uint32_t _handles[2]{};
    Vector3 _position{0};
    float _yaw = 0;

    DESCRIBED(NavigationObstacle)
};

}  // namespace engine
