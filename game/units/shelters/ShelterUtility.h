#pragma once
#include <span>
#include <vector>

#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IShelter;

/// Chooses a shelter.
struct ShelterUtility {
    /// Whether it is between the threat and the one hiding, and not too close to the threat.
    static bool CanHideFrom(IShelter& shelter, Vector3 threatSource);

    /// Picks the shelters that are free for this visitor and hide him from the player, and separately those he can also
    /// shoot from.
    static void GetAvailableShelters(std::span<IShelter* const> shelters, int memoryHashCode,
                                     std::vector<IShelter*>& shootShelters, std::vector<IShelter*>& hideShelters);

    // nullptr: there is none. If several are equally close, the first.
    static IShelter* ClosestShelter(Vector3 unitPosition, std::span<IShelter* const> shelters);
    /// The priority, 0 to 1, says how much more the distance to the threat counts than the one to the unit.
    static IShelter* ClosestShelter(Vector3 unitPosition, Vector3 threatPosition, std::span<IShelter* const> shelters,
                                    float threatPositionPriority);
    static IShelter* GetClosest(Vector3 unitPosition, IShelter* closestForShooting, IShelter* closestForHiding);
};

}  // namespace game
