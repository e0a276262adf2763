#pragma once
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/common/math/Sphere.h"

namespace engine {
class SceneObject;
}

namespace game {

class ICarPool;
class ICarTrafficConfigurations;
class ICrimeStarsSystem;
class IDayNightCycle;
class IRoadsSystemService;
struct CarSpawnAreaSegment;
struct RoadContext;

/// The cars driving through the city, and those parked at its kerbs. Each thinks fifteen times a second.
class CarTrafficService final : public Implements<ICarTrafficService, ITickable> {
public:
    CarTrafficService(IRoadsSystemService* roadsSystemService, ICarPool* carPool, IDayNightCycle* dayNightCycle,
                      ICrimeStarsSystem* crimeStarsSystem, ICarTrafficConfigurations* configurations)
        : _roadsSystemService(*roadsSystemService),
          _carPool(*carPool),
          _dayNightCycle(*dayNightCycle),
          _crimeStarsSystem(*crimeStarsSystem),
          _configurations(*configurations) {}

    void Tick() override;
    std::span<ICarAI* const> TrafficCars() const override { return _trafficCars; }
    Task<> PrewarmCarsAsync() override;
    ICarAI* TrySpawnTrafficCar(std::span<const std::shared_ptr<ISpawnAreaSegment>> spawnAreaSegments,
                               bool isCovered) override;
    void AddStopArea(Vector3 areaCenter, float radius) override;
    void RemoveStopArea(Vector3 areaCenter, float radius) override;
    void ClearStopAreas() override;
    bool IsClosed(const RoadContext& lane) const override;
    void KeepKerbFree(Vector3 centre, float radius) override { _freeKerbs.push_back({centre, radius}); }
    void Clear() override;
    void RemoveTrafficCar(ICarAI* trafficCar) override;
    void RemoveCarsWithin(Vector3 centre, float radius) override;
    void InsertCar(ICarAI* trafficCar) override;
    void LockSpawnCars(bool lockSpawn) override;
    void Destroy(ICarAI* missionCar) override;

private:
    struct StopArea : Sphere {
        Ref<SceneObject> Object;  // cars stop in front of it
    };
    bool HasRoomAtKerb() const;
    ICarAI* TrySpawn(const CarSpawnAreaSegment& segment, bool isRoadside, bool isCovered);
    static std::string NameOfStop(Vector3 centre, float radius);
    bool IsSpawnBlocked(const CarSpawnAreaSegment& segment) const;
    /// Whether a car can start there at full speed without a collision.
    bool HasFreeWay(const RoadContext& lane, Vector3 place) const;
    ICarAI* GetCarByTimeOfDay();  // nullptr: none drive at this hour

    IRoadsSystemService& _roadsSystemService;
    ICarPool& _carPool;
    IDayNightCycle& _dayNightCycle;
    ICrimeStarsSystem& _crimeStarsSystem;
    ICarTrafficConfigurations& _configurations;
    std::vector<ICarAI*> _trafficCars;
    std::vector<StopArea> _stopAreas;
    std::vector<Sphere> _freeKerbs;
    bool _isLockSpawn = false;
    long _lastStep = 0;  // sixtieths of a second
};

}  // namespace game
