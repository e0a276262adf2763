#pragma once
#include <memory>
#include <span>

#include "engine/base/ReactiveCollection.h"
#include "engine/base/Vector.h"
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class CarVehicleController;
class ICarAI;
class ISpawnAreaSegment;
class IVehicle;
struct RoadContext;

class ICarTrafficService {
public:
    virtual ~ICarTrafficService() = default;
    virtual std::span<ICarAI* const> TrafficCars() const = 0;
    virtual Task<> PrewarmCarsAsync() = 0;
    /// On the first segment with enough room; nullptr: there is none. Only appears in the picture while a window covers
    /// it.
    virtual ICarAI* TrySpawnTrafficCar(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnAreaSegments,
                                       bool isCovered) = 0;
    virtual void AddStopArea(Vector3 areaCenter, float radius) = 0;
    virtual void RemoveStopArea(Vector3 areaCenter, float radius) = 0;  // one added with the same values
    virtual void ClearStopAreas() = 0;
    /// Whether a stop area reaches into that lane: a car going there would be stuck, and block the street behind it.
    virtual bool IsClosed(const RoadContext& lane) const = 0;
    virtual void KeepKerbFree(Vector3 centre, float radius) = 0;  // no car appears parked there
    virtual void Clear() = 0;
    virtual void RemoveTrafficCar(ICarAI* trafficCar) = 0;            // back to the pool
    virtual void RemoveCarsWithin(Vector3 centre, float radius) = 0;  // except the player's
    virtual void InsertCar(ICarAI* trafficCar) = 0;                   // one from elsewhere
    virtual void LockSpawnCars(bool lockSpawn) = 0;                   // locking also clears
    virtual void Destroy(ICarAI* missionCar) = 0;
};
class ICarVehicleManager {
public:
    virtual ~ICarVehicleManager() = default;
    virtual void Register(ICarAI* carAI) = 0;
    virtual void Unregister(ICarAI* carAI) = 0;
    // A car parked outside the traffic, which only moves when somebody gets in.
    virtual void Register(CarVehicleController* vehicle) = 0;
    virtual void Unregister(CarVehicleController* vehicle) = 0;
};
class ICarVehicleProvider {
public:
    virtual ~ICarVehicleProvider() = default;
    virtual IReadOnlyReactiveCollection<ICarAI*>& CarVehicles() = 0;
    virtual std::span<const IVehicle* const> ParkedCars() const = 0;  // parked outside the traffic
};

}  // namespace game
