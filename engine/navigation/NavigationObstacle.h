#pragma once
#include <cstdint>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class dtTileCache;

namespace engine {

/// Enabled: cut out of the ground within some frames; one that moved, where it comes to rest. Who walks plans anew
/// after each change.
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
    std::uint32_t CutOut(int agent, dtTileCache& tiles) const;
    float Yaw() const;

    std::uint32_t _cuts[2]{};  // for each agent type
    Vector3 _position{0};      // where it is cut out
    Vector3 _seen{0};
    float _yaw = 0;

    DESCRIBED(NavigationObstacle)
};

}  // namespace engine
