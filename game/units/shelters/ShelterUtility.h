#pragma once
#include <span>
#include <vector>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IShelter;

/// Which shelter to take.
struct ShelterUtility {
    /// Whether it stands between the threat and who hides, and not too near to the threat.
    static bool CanHideFrom(IShelter& shelter, Vector3 threatSource);

    /// Picks the shelters that are free for this visitor and hide from the player; and of these, the ones to shoot
    /// from.
    static void GetAvailableShelters(std::span<IShelter* const> shelters, int memoryHashCode,
                                     std::vector<IShelter*>& shootShelters, std::vector<IShelter*>& hideShelters);

    // nullptr: there is none. Of equal ones the first.
    static IShelter* ClosestShelter(Vector3 unitPosition, std::span<IShelter* const> shelters);
    /// The priority, 0 to 1, tells how much more the way to the threat counts than the one to the unit.
    static IShelter* ClosestShelter(Vector3 unitPosition, Vector3 threatPosition, std::span<IShelter* const> shelters,
                                    float threatPositionPriority);
    static IShelter* GetClosest(Vector3 unitPosition, IShelter* closestForShooting, IShelter* closestForHiding);
};

}  // namespace game
