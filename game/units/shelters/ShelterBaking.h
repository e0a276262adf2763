#pragma once
#include <array>
#include <vector>

#include "engine/base/Quaternion.h"
#include "game/common/BoxColliderUtility.h"
#include "game/units/shelters/ShelterHideNode.h"

namespace game {

struct ShelterConfigurations;

/// A side of a box, or a piece of a long one, and at which of its ends one can lean out. Left and right are those of
/// somebody who looks at it.
struct ShelterSurfaceTemplate {
    game::Surface Surface;
    bool HasLeftShoot = false;
    bool HasRightShoot = false;
};

/// What a ShelterController has to be: where it stands, and its fields of the same names.
struct BakedShelter {
    Vector3 Position{0};
    Vector3 HideDirection{0};
    float nodeRadius = 0;
    float height = 0;
    std::vector<ShelterHideNode> hideNodes;
};

/// Finds the cover round boxes, for whoever builds a scene.
struct ShelterBaking {
    /// The sides of a box that stands on that place.
    static std::array<Surface, 4> SidesOf(Vector3 position, Quaternion rotation, Vector3 size);
    /// The shelters of a surface; none for a side that is too low or too narrow.
    static std::vector<ShelterSurfaceTemplate> ConvertToTemplate(const Surface& surface,
                                                                 const ShelterConfigurations& configurations);
    static BakedShelter Bake(const ShelterSurfaceTemplate& surface, const ShelterConfigurations& configurations);
};

}  // namespace game
