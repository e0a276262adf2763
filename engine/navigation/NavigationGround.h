#pragma once
#include <cstdint>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {

/// For small levels: bakes the ground from the colliders that stand when the level starts. Cities load theirs.
class NavigationGround : public Component {
public:
    std::uint32_t Layers = ~0u;

protected:
    void OnStart() override;

private:
    DESCRIBED(NavigationGround)
};

}  // namespace engine
