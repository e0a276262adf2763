/*
 * Describes how cover is grouped and made available: sets of shelters belong to zones, and a
 * provider collects the zones in use. Sets can also reach the provider directly as dynamic
 * shelters, without a zone. Shelters are handed around as bare pointers, so those who receive them
 * don't own them.
 */
#pragma once
#include <span>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class IShelter;

/// A group of shelters.
class IShelterSetArea {
public:
    virtual ~IShelterSetArea() = default;
    virtual std::vector<IShelter*> ShelterSet() const = 0;
    virtual Vector3 Position() const = 0;
};

class IShelterZoneAreaSet {
public:
    virtual ~IShelterZoneAreaSet() = default;
    virtual int Id() const = 0;
    virtual bool IsActive() const = 0;
    virtual void SetIsActive(bool isActive) = 0;
    virtual Vector3 Center() const = 0;
    virtual float Radius() const = 0;
    virtual std::vector<IShelter*> Shelters() const = 0;
    virtual void AddShelterSet(IShelterSetArea* shelterSet) = 0;
    virtual void RemoveShelterSet(IShelterSetArea* shelterSet) = 0;
    virtual bool Contains(Vector3 point) const = 0;
    virtual bool IsAvailableForUpdate(Vector3 playerPosition) const = 0;
};

/// The shelters in the zones switched on for a fight.
class IShelterProvider {
public:
    virtual ~IShelterProvider() = default;
    virtual const OrderedMap<int, Ref<IShelterZoneAreaSet>>& ShelterZones() const = 0;
    virtual std::span<const int> ShelterGroups() const = 0;  // the zones' ids, in the order they were added
    virtual std::vector<IShelter*> Shelters() const = 0;
    virtual void Add(IShelterZoneAreaSet* zone) = 0;
    virtual void Remove(IShelterZoneAreaSet* zone) = 0;
    // For callers that kept just the id, as ShelterActivationService does.
    virtual void Remove(int shelterGroupId) = 0;
    virtual void RegisterDynamicShelter(IShelterSetArea* shelterSet) = 0;  // such as a parked car
    // A set has no id, so it is unregistered by its pointer.
    virtual void UnregisterDynamicShelter(IShelterSetArea* shelterSet) = 0;
    virtual IShelter* GetShelter(int shelterId) const = 0;  // nullptr: none
};

}  // namespace game
