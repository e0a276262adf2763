#pragma once
#include <array>
#include <vector>

#include "engine/base/Quaternion.h"
#include "game/common/BoxColliderUtility.h"
#include "game/units/shelters/ShelterHideNode.h"

namespace game {

struct ShelterConfigurations;

/// One side of a box, or a piece of a long one, and at which ends somebody can lean out. Left and right are as seen
/// when facing it.
struct ShelterSurfaceTemplate {
    game::Surface Surface;
    bool HasLeftShoot = false;
    bool HasRightShoot = false;
};

/// The data for a ShelterController: its position, and its fields under the same names.
struct BakedShelter {
    Vector3 Position{0};
    Vector3 HideDirection{0};
    float nodeRadius = 0;
    float height = 0;
    std::vector<ShelterHideNode> hideNodes;
};

/// Finds the cover around boxes, for code that builds scenes.
struct ShelterBaking {
    /// The sides of a box with its bottom at that position.
    static std::array<Surface, 4> SidesOf(Vector3 position, Quaternion rotation, Vector3 size);
    /// The shelters of a surface; none if it is too low or too narrow.
    static std::vector<ShelterSurfaceTemplate> ConvertToTemplate(const Surface& surface,
                                                                 const ShelterConfigurations& configurations);
    static BakedShelter Bake(const ShelterSurfaceTemplate& surface, const ShelterConfigurations& configurations);
};

}  // namespace game
