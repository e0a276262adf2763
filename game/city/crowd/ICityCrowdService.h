#pragma once
#include <memory>
#include <span>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

class ICarAI;
class ISpawnAreaSegment;
class IUnit;

class ICityCrowdService {
public:
    virtual ~ICityCrowdService() = default;
    /// On the first suitable segment; nullptr: there is none.
    virtual IUnit* TrySpawn(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnSegments, bool isCovered) = 0;
    virtual IUnit* TrySpawnDriver(ICarAI* car) = 0;
    virtual void Insert(IUnit* unit) = 0;   // for a person from elsewhere
    virtual void Release(IUnit* unit) = 0;  // something else controls it now
    virtual void Remove(IUnit* unit) = 0;
};

/// An area where no pedestrian may appear.
class ICityCrowdStopArea {
public:
    virtual ~ICityCrowdStopArea() = default;
    virtual const std::string& Tag() const = 0;
    virtual bool Contains(Vector3 position) const = 0;
};
class ICityCrowdStopAreaStorage {
public:
    virtual ~ICityCrowdStopAreaStorage() = default;
    virtual Event<ICityCrowdStopArea*>& OnAddStopArea() = 0;
    virtual bool Contains(Vector3 point) const = 0;
    virtual void AddStopArea(std::shared_ptr<ICityCrowdStopArea> area) = 0;
    /// Removes everyone there, and whoever has walked into a stop area meanwhile. Others may come to `area` again.
    virtual void Clear(ICityCrowdStopArea& area) = 0;
    virtual void RemoveStopArea(ICityCrowdStopArea* area) = 0;
    virtual void RemoveStopArea(const std::string& tag) = 0;
};

}  // namespace game
