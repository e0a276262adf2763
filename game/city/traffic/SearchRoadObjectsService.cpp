#include <limits>

#include "engine/base/Geometry.h"
#include "engine/container/Implements.h"
#include "engine/scene/Transform.h"
#include "game/camera/ICameraManager.h"
#include "game/camera/IThirdPersonCamera.h"
#include "game/city/traffic/roads/IRoadsSystemService.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/vehicles/IVehicle.h"

namespace game {
namespace {

/// Crossings near the player, and their roads in the order a player notices them.
class SearchRoadObjectsService final : public Implements<ISearchRoadObjectsService> {
public:
    SearchRoadObjectsService(IRoadsSystemService* roadsSystemService, IPlayerProvider* playerProvider,
                             ICameraManager* cameraManager)
        : _roadsSystemService(roadsSystemService), _playerProvider(playerProvider), _cameraManager(cameraManager) {}

    const Intersection* GetNearestToPlayerIntersection(int minConnectedRoads) const override {
        return Nearest(_playerProvider->Player()->Body()->Position(), minConnectedRoads, [](Vector3) { return true; });
    }
    const Intersection* GetForwardForCarIntersection(IVehicle* vehicle, float minDistance, float maxDistance,
                                                     int minConnectedRoads) const override {
        return Nearest(vehicle->Position(), minConnectedRoads, [&](Vector3 way) {
            const float distance = SquaredLength(way);
            return distance >= minDistance * minDistance && distance <= maxDistance * maxDistance &&
                   Dot(vehicle->Forward(), way) >= 0;
        });
    }

    /// The two most noticeable roads come last: the nearest, and the one in the camera's direction.
    std::vector<RoadContext> SortAndGetRoads(const Intersection& intersection) const override {
        const Vector3 ahead = _cameraManager->PlayerCamera()->GetTransform()->Forward();
        const Vector3 player = _playerProvider->Player()->Body()->Position();
        const RoadData *aligned = nullptr, *closest = nullptr;
        float best = -1, nearest = std::numeric_limits<float>::max();
        for (const RoadData& road : intersection.connectedRoads) {
            const float share = -Dot(ahead, RoadOf(road).GetCapDirection(road.firstPointConnected));
            if (share > best) {
                best = share;
                aligned = &road;
            }
            const float distance = SquaredLength(RoadOf(road).GetCapPosition(road.firstPointConnected) - player);
            if (distance < nearest) {
                nearest = distance;
                closest = &road;
            }
        }
        const auto isRoad = [](const RoadData& road, const RoadData* other) {
            return other != nullptr && road.roadIndex == other->roadIndex;
        };
        const auto contextOf = [this](const RoadData& road) {
            return RoadContext{&RoadOf(road), road.firstPointConnected, 0};
        };
        std::vector<RoadContext> result;
        for (const RoadData& road : intersection.connectedRoads) {
            if (!isRoad(road, closest) && !isRoad(road, aligned)) result.push_back(contextOf(road));
        }
        if (closest != nullptr) result.push_back(contextOf(*closest));
        if (aligned != nullptr && !isRoad(*aligned, closest)) result.push_back(contextOf(*aligned));
        return result;
    }

private:
    const Road& RoadOf(const RoadData& road) const { return *_roadsSystemService->GetRoad(road.roadIndex); }

    template <class Accepts>
    const Intersection* Nearest(Vector3 place, int minConnectedRoads, const Accepts& accepts) const {
        const Intersection* result = nullptr;
        float best = std::numeric_limits<float>::max();
        for (const Intersection& intersection : _roadsSystemService->Intersections()) {
            const Vector3 way = intersection.position - place;
            if (intersection.ConnectedRoadCount() < minConnectedRoads || SquaredLength(way) >= best || !accepts(way)) {
                continue;
            }
            best = SquaredLength(way);
            result = &intersection;
        }
        return result;
    }

    IRoadsSystemService* _roadsSystemService;
    IPlayerProvider* _playerProvider;
    ICameraManager* _cameraManager;
};

}  // namespace

BINDING(SearchRoadObjectsService) { builder.BindInterfacesTo<SearchRoadObjectsService>(); }

}  // namespace game
