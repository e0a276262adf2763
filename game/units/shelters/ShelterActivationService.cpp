/*
 * Finds the zones around a point, adds them to the shelter provider and returns their ids, with
 * which the caller can remove them again.
 */
#include "game/units/shelters/ShelterActivationService.h"

#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/units/shelters/ShelterZoneAreaSet.h"

namespace game {

BINDING(ShelterActivationService) { builder.BindInterfacesTo<ShelterActivationService>(); }

ShelterActivationService::ShelterActivationService(IShelterProvider* shelterProvider)
    : _shelterProvider(AssertUtils::NotNull(shelterProvider, "shelterProvider")) {}

Task<std::vector<int>> ShelterActivationService::ActivateSheltersInAreaAsync(Vector3 areaCenter, float areaRadius) {
    std::vector<int> ids;
    // The search is awaited once, before the first pass. The service must still exist when this
    // resumes, as the loop uses its provider.
    for (const Ref<IShelterZoneAreaSet>& zone :
         co_await GlobalShelterZoneSetStorage::GetZonesInArea(areaCenter, areaRadius)) {
        // The id of a zone, not of a single shelter.
        ids.push_back(zone->Id());
        _shelterProvider.Add(zone.Get());
    }
    co_return ids;
}

void ShelterActivationService::DeactivateShelters(std::span<const int> activeShelterIdSet) {
    for (int id : activeShelterIdSet) _shelterProvider.Remove(id);
}

}  // namespace game
