/*
 * Binds a traffic service that keeps the streets empty. No car is spawned, and cars, stop areas
 * and spawn locks handed to it are forgotten at once.
 */
#include "engine/container/Implements.h"
#include "game/Features/Traffic/ICarTrafficService.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

class NoCarTraffic final : public Implements<ICarTrafficService> {
public:
    // An empty span, so a loop over the traffic runs zero times.
    std::span<ICarAI* const> TrafficCars() const override { return {}; }
    Task<> PrewarmCarsAsync() override { co_return; }
    // Null means that no car was spawned, whatever segments are offered.
    ICarAI* TrySpawnTrafficCar(std::span<const std::shared_ptr<ISpawnAreaSegment>>) override { return nullptr; }
    void AddStopArea(Vector3, float) override {}
    void ClearStopAreas() override {}
    void Clear() override {}
    void RemoveTrafficCar(ICarAI*) override {}
    void InsertCar(ICarAI*) override {}
    void LockSpawnCars(bool) override {}
    void Destroy(ICarAI*) override {}
};

}  // namespace

STAND_IN(CarTrafficService) { builder.BindInterfacesTo<NoCarTraffic>(); }

}  // namespace game
