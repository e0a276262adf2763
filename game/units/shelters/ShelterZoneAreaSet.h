#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/loop/Task.h"
#include "engine/scene/Component.h"
#include "game/units/shelters/IShelterProvider.h"

namespace game {

class ShelterSetBoxArea;

/// A round part of the city whose cover is switched on for a fight.
class ShelterZoneAreaSet : public Component, public IShelterZoneAreaSet {
public:
    std::vector<Ref<ShelterSetBoxArea>> ShelterSet;  // none: all below this object

    ShelterZoneAreaSet();
    int Id() const override { return _id; }
    bool IsActive() const override { return _isActive; }
    void SetIsActive(bool isActive) override { _isActive = isActive; }
    Vector3 Center() const override;
    float Radius() const override { return _radius; }
    void SetRadius(float radius) { _radius = radius; }
    std::vector<IShelter*> Shelters() const override;
    void AddShelterSet(IShelterSetArea* shelterSet) override;
    void RemoveShelterSet(IShelterSetArea* shelterSet) override;
    bool Contains(Vector3 point) const override;
    bool IsAvailableForUpdate(Vector3 playerPosition) const override;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    float _radius = 0;  // m
    int _id;
    bool _isActive = false;
    std::vector<Ref<IShelterSetArea>> _dynamicShelterSet;  // added during play: parked cars

    DESCRIBED(ShelterZoneAreaSet)
};

/// The zones of all loaded scenes.
struct GlobalShelterZoneSetStorage {
    static void Add(IShelterZoneAreaSet* zone);
    static void Remove(IShelterZoneAreaSet* zone);
    /// The zones with their centre inside the area. Takes one frame for every 30 existing zones.
    static Task<std::vector<Ref<IShelterZoneAreaSet>>> GetZonesInArea(Vector3 areaCenter, float areaRadius);
};

}  // namespace game
