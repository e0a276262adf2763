#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// A scene's ground for walkers. Small levels bake it at the start from their colliders; cities load a baked file.
class NavigationGround : public Component {
public:
    std::uint32_t Layers = ~0u;
    std::string File;  // in content/, made by BakeNavigation; empty: baked at start

protected:
    void OnStart() override;

private:
    DESCRIBED(NavigationGround)
};

}  // namespace engine
