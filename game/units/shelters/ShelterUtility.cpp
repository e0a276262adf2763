#include "game/units/shelters/ShelterUtility.h"

#include <limits>

#include "engine/base/Geometry.h"
#include "game/units/shelters/IShelter.h"

namespace game {
namespace {

constexpr float MinDotToValidateShelter = -0.45f;  // about 63° to either side
constexpr float MinimalAvailableDistanceToDanger = 5;
constexpr Vector3 NoPosition{-std::numeric_limits<float>::infinity()};

}  // namespace

bool ShelterUtility::CanHideFrom(IShelter& shelter, Vector3 threatSource) {
    if (!shelter.State().IsActive() || threatSource == NoPosition) return false;
    const Vector3 way = shelter.Position() - threatSource;
    return Dot(Normalized(way), shelter.HideDirection()) < MinDotToValidateShelter &&
           SquaredLength(way) > MinimalAvailableDistanceToDanger * MinimalAvailableDistanceToDanger;
}

void ShelterUtility::GetAvailableShelters(std::span<IShelter* const> shelters, int memoryHashCode,
                                          std::vector<IShelter*>& shootShelters, std::vector<IShelter*>& hideShelters) {
    shootShelters.clear();
    hideShelters.clear();
    for (IShelter* shelter : shelters) {
        if (!shelter->OccupationRepository().CanVisit(memoryHashCode) || !shelter->State().IsAvailableForHiding()) {
            continue;
        }
        hideShelters.push_back(shelter);
        if (shelter->State().Obstacles().CanShoot) shootShelters.push_back(shelter);
    }
}

IShelter* ShelterUtility::ClosestShelter(Vector3 unitPosition, std::span<IShelter* const> shelters) {
    return ClosestShelter(unitPosition, unitPosition, shelters, 0);
}
IShelter* ShelterUtility::ClosestShelter(Vector3 unitPosition, Vector3 threatPosition,
                                         std::span<IShelter* const> shelters, float threatPositionPriority) {
    IShelter* closest = nullptr;
    float lowest = std::numeric_limits<float>::max();
    for (IShelter* shelter : shelters) {
        const Vector3 position = shelter->Position();
        const float score = (1 - threatPositionPriority) * SquaredLength(position - unitPosition) +
                            threatPositionPriority * SquaredLength(position - threatPosition);
        if (score < lowest) {
            lowest = score;
            closest = shelter;
        }
    }
    return closest;
}

IShelter* ShelterUtility::GetClosest(Vector3 unitPosition, IShelter* closestForShooting, IShelter* closestForHiding) {
    if (!closestForShooting) return closestForHiding;
    if (!closestForHiding) return closestForShooting;
    return SquaredLength(closestForShooting->Position() - unitPosition) <
                   SquaredLength(closestForHiding->Position() - unitPosition)
               ? closestForShooting
               : closestForHiding;
}

}  // namespace game
