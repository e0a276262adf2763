#pragma once
#include "engine/container/Implements.h"
#include "game/units/shelters/IShelterProvider.h"

namespace game {

class ShelterProvider final : public Implements<IShelterProvider> {
public:
    const OrderedMap<int, Ref<IShelterZoneAreaSet>>& ShelterZones() const override { return _shelterZones; }
    std::span<const int> ShelterGroups() const override { return _shelterGroups; }
    std::vector<IShelter*> Shelters() const override;
    void Add(IShelterZoneAreaSet* zone) override;
    void Remove(IShelterZoneAreaSet* zone) override { Remove(zone->Id()); }
    void Remove(int shelterGroupId) override;
    void RegisterDynamicShelter(IShelterSetArea* shelterSet) override;
    void UnregisterDynamicShelter(IShelterSetArea* shelterSet) override;
    IShelter* GetShelter(int shelterId) const override;

private:
    OrderedMap<int, Ref<IShelterZoneAreaSet>> _shelterZones;
    std::vector<int> _shelterGroups;
    std::vector<Ref<IShelterZoneAreaSet>> _knownZones;  // even those that are off: a car may still be parked there
};

}  // namespace game
