/*
 * Groups shelters into round zones and finds the zones around a place. A zone gathers shelters
 * from fixed sets, listed in advance or taken from its child objects, and from sets that come and
 * go during play. It enters one global list when it is created and leaves it when it is destroyed.
 * The area search works on that list and spreads a long one over several frames.
 */
#include "game/units/shelters/ShelterZoneAreaSet.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/units/shelters/ShelterSetBoxArea.h"

namespace game {

DESCRIBE(ShelterZoneAreaSet, ShelterSet, _radius)

namespace {

constexpr float UpdateDistance = 50;  // m from the player; shelters farther away keep their last known state

std::vector<IShelterZoneAreaSet*>& Zones() {
    static std::vector<IShelterZoneAreaSet*> s_zones;
    return s_zones;
}

}  // namespace

ShelterZoneAreaSet::ShelterZoneAreaSet() {
    static int s_nextId = 0;
    _id = s_nextId++;
}

void ShelterZoneAreaSet::OnCreated() {
    // Filled before the zone is registered, so whoever finds it in the storage also gets its fixed
    // shelters.
    if (ShelterSet.empty()) {
        for (ShelterSetBoxArea* set : Object().GetAllInChildren<ShelterSetBoxArea>(true)) ShelterSet.emplace_back(set);
    }
    GlobalShelterZoneSetStorage::Add(this);
}
void ShelterZoneAreaSet::OnDestroyed() { GlobalShelterZoneSetStorage::Remove(this); }

Vector3 ShelterZoneAreaSet::Center() const { return GetTransform().Position(); }

std::vector<IShelter*> ShelterZoneAreaSet::Shelters() const {
    std::vector<IShelter*> all;
    const auto add = [&](const IShelterSetArea& set) {
        const std::vector<IShelter*> shelters = set.ShelterSet();
        all.insert(all.end(), shelters.begin(), shelters.end());
    };
    for (const Ref<ShelterSetBoxArea>& set : ShelterSet) {
        if (set) add(*set);
    }
    for (const Ref<IShelterSetArea>& set : _dynamicShelterSet) {
        if (set) add(*set);
    }
    return all;
}

void ShelterZoneAreaSet::AddShelterSet(IShelterSetArea* shelterSet) {
    // References to destroyed sets turn null; dropping them here keeps the list from growing when
    // a set vanishes without being removed.
    std::erase(_dynamicShelterSet, nullptr);
    _dynamicShelterSet.emplace_back(shelterSet);
}
void ShelterZoneAreaSet::RemoveShelterSet(IShelterSetArea* shelterSet) {
    auto found = std::find(_dynamicShelterSet.begin(), _dynamicShelterSet.end(), shelterSet);
    if (found != _dynamicShelterSet.end()) _dynamicShelterSet.erase(found);
}

// The edge is outside, so a zone with radius 0 contains nothing, not even its centre.
bool ShelterZoneAreaSet::Contains(Vector3 point) const { return SquaredLength(point - Center()) < _radius * _radius; }
bool ShelterZoneAreaSet::IsAvailableForUpdate(Vector3 playerPosition) const {
    return SquaredLength(playerPosition - Center()) < UpdateDistance * UpdateDistance;
}

void GlobalShelterZoneSetStorage::Add(IShelterZoneAreaSet* zone) { Zones().push_back(zone); }
void GlobalShelterZoneSetStorage::Remove(IShelterZoneAreaSet* zone) { std::erase(Zones(), zone); }

Task<std::vector<Ref<IShelterZoneAreaSet>>> GlobalShelterZoneSetStorage::GetZonesInArea(Vector3 areaCenter,
                                                                                        float areaRadius) {
    constexpr std::size_t ZonesPerFrame = 30;
    const std::vector<Ref<IShelterZoneAreaSet>> zones(Zones().begin(), Zones().end());  // a copy, as they may change
    std::vector<Ref<IShelterZoneAreaSet>> found;
    for (std::size_t i = 0; i < zones.size(); ++i) {
        // With 65 zones it waits twice, before index 30 and 60; with 30 or fewer it doesn't wait.
        if (i > 0 && i % ZonesPerFrame == 0) co_await NextUpdate{};
        if (zones[i] && SquaredLength(zones[i]->Center() - areaCenter) <= areaRadius * areaRadius) {
            found.push_back(zones[i]);
        }
    }
    // A zone found early can be destroyed during a later wait, which leaves a null reference here.
    std::erase(found, nullptr);
    co_return found;
}

}  // namespace game
