#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// The ground for those who walk in a scene. Small levels bake it from the colliders that stand when they start; cities
/// load what was baked before.
class NavigationGround : public Component {
public:
    std::uint32_t Layers = ~0u;
    std::string File;  // in content/, of BakeNavigation; empty: baked at start

protected:
    void OnStart() override;

private:
    DESCRIBED(NavigationGround)
};

}  // namespace engine
