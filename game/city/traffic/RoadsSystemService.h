#pragma once
#include <vector>

#include "engine/container/Implements.h"
#include "game/city/traffic/roads/IRoadsSystemService.h"

namespace game {

class RoadsSystemService final : public Implements<IRoadsSystemService> {
public:
    std::span<const Intersection> Intersections() const override;
    void ActivateRoads(IRoadSystem* roadSystem) override { _roadSystem = roadSystem; }
    void DeactivateRoads(IRoadSystem* roadSystem) override;
    const Road* GetRoad(int index) const override;
    const LaneConnection* GetConnectionToNextRoad(const RoadContext& currentRoad) override;
    RoadContext GetCloseRoadAndLane(Vector3 point) const override;
    RoadContext GetLaneAt(Vector3 point, Vector3 heading) const override;
    const Road* TryGetCloseRoad(Vector3 point, bool& firstPoint,
                                const std::function<bool(const Road&)>& predicate) const override;
    RoadContext GetRandomRoadAndLane() const override;
    RoadContext GetFarRoadAndLane(Vector3 point) const override;

private:
    std::span<const Road> Roads() const;
    static RoadContext StartAt(const Road* road, bool isForward);

    IRoadSystem* _roadSystem = nullptr;
    std::vector<const LaneConnection*> _availableConnections;  // for the current call
};

}  // namespace game
