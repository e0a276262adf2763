#pragma once
#include <cstdint>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class dtTileCache;

namespace engine {

/// While active, people walk round it: it is cut out of their ground within a few frames, and again wherever it comes
/// to rest.
class NavigationObstacle : public Component {
public:
    Vector3 Centre{0};
    Vector3 HalfSize{1};

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend struct Navigation;
    void Cut();
    void Mend();
    std::uint32_t CutOut(dtTileCache& tiles) const;
    float Yaw() const;

    std::uint32_t _cut = 0;
    Vector3 _position{0};  // where it was cut out
    Vector3 _seen{0};
    float _yaw = 0;

    DESCRIBED(NavigationObstacle)
};

}  // namespace engine
