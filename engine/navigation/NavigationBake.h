#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

enum class NavigationArea : std::uint8_t { None, Road, Walkable };  // None: not walkable
DESCRIBE_ENUM(NavigationArea, None, Road, Walkable)

/// An upright prism that changes the area of the ground inside.
struct NavigationVolume {
    std::vector<Vector2> Outline;  // x and z, convex, either way round
    float Low = 0, High = 0;
    NavigationArea Area = NavigationArea::None;
    /// False, for houses: agents keep their distance from the outline. True, for zebra crossings: exactly the outline.
    bool Exact = false;
};
/// The input of the baking. Triangles face (b-a) x (c-a).
struct NavigationSource {
    std::vector<Vector3> Points;
    std::vector<std::uint32_t> Triangles;
    std::vector<NavigationArea> Areas;  // one per triangle; empty: all Walkable
    std::vector<NavigationVolume> Volumes;
};

/// On a collider's object, or above it: the kind of ground its surface is for walkers. Without one it is Walkable.
class NavigationSurface : public Component {
public:
    NavigationArea Area = NavigationArea::Walkable;

    DESCRIBED(NavigationSurface)
};

/// The scene's static colliders except triggers; boxes standing on the ground also block the ground below them.
NavigationSource CollectNavigation(std::uint32_t layerMask = ~0u);
/// For all agent types, to be stored in a file and given to Navigation::Load.
std::vector<std::byte> BakeNavigation(const NavigationSource& source);

}  // namespace engine
