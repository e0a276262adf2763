#include "game/city/police/PoliceSpawnPoints.h"

#include <algorithm>
#include <array>

#include "engine/base/Geometry.h"
#include "engine/container/Implements.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Transform.h"
#include "game/camera/ICameraManager.h"
#include "game/camera/IThirdPersonCamera.h"
#include "game/city/police/PoliceSystemConfig.h"
#include "game/common/Binding.h"
#include "game/common/random/RandomUtility.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/ILayersConfig.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

constexpr float FreeBeforeObstacle = 3 * PoliceSpawnPositionUtility::CarRadius;
constexpr float BeyondFreeWay = 2 * PoliceSpawnPositionUtility::CarRadius;

struct Edge {
    Vector3 Direction{0};
    float Length = 0;  // free metres
    float Coefficient = 0;
    float Weight() const { return Length * Coefficient; }
};

void AddAvailablePoints(std::vector<Edge>& edges, const IPoliceSystemConfigurations& configurations,
                        std::uint32_t environmentLayers, Vector3 playerPosition, Vector3 back, float angleOffset,
                        float playerHalfHeight) {
    constexpr float Radius = 0.2f;
    const float length = RandomUtility::GetRandom(configurations.SpawnRange());
    const Vector3 origin = playerPosition + Vector3{0, Radius + playerHalfHeight, 0};
    const std::size_t known = edges.size();
    Edge longest;
    bool hasLongest = false;
    for (const AngleOffsetWithWeight& way : configurations.AngleOffsetWithWeights()) {
        Edge edge{AngleAxis(way.AngleOffset + angleOffset, {0, 1, 0}) * back, length - FreeBeforeObstacle, way.Weight};
        std::array<RayHit, 3> hits;
        const int count =
            Physics::SphereCast(origin, Radius, edge.Direction, length, environmentLayers, hits, Triggers::Ignore);
        // A single obstacle is ignored.
        if (count == 3 || (count == 2 && &hits[0].Hit->Object() != &hits[1].Hit->Object()))
            edge.Length = std::max(0.0f, hits[1].Distance - FreeBeforeObstacle);
        if (edge.Weight() > 0) edges.push_back(edge);
        if (!hasLongest || edge.Length > longest.Length) longest = edge;
        hasLongest = true;
    }
    if (edges.size() == known) edges.push_back({longest.Direction, length - FreeBeforeObstacle, 1});
}

Vector3 TakeBestPosition(std::vector<Edge>& edges, Vector3 playerPosition) {
    const auto best = std::max_element(edges.begin(), edges.end(),
                                       [](const Edge& a, const Edge& b) { return a.Weight() < b.Weight(); });
    const Vector3 position = playerPosition + best->Direction * (best->Length + BeyondFreeWay) + Vector3{0, 0.1f, 0};
    edges.erase(best);
    return position;
}

class PoliceSpawnPointsProvider final : public Implements<IPoliceSpawnPointsProvider> {
public:
    PoliceSpawnPointsProvider(IPlayerProvider* playerProvider, ICameraManager* cameraManager,
                              IPoliceSystemConfigurations* configurations, ILayersConfig* layersConfig)
        : _playerProvider(playerProvider),
          _cameraManager(cameraManager),
          _configurations(configurations),
          _layersConfig(layersConfig) {}
    void WritePositionsForUnits(std::vector<Vector3>& availablePositions, int points) override {
        const IUnitBody& body = *_playerProvider->Player()->Body();
        PoliceSpawnPositionUtility::FillAvailableUnitsSpawnPoints(availablePositions, body.Position(), PlayerBack(),
                                                                  body.Height(), points, *_configurations,
                                                                  _layersConfig->ObstacleLayer());
    }
    void WritePositionsForCars(std::vector<Vector3>& availablePositions, int spawnCarsAmount) override {
        WritePositionsForUnits(availablePositions, spawnCarsAmount);
    }

private:
    Vector3 PlayerBack() const {
        constexpr float SteepDown = 0.7f;
        const Vector3 forward = _cameraManager->PlayerCamera()->GetTransform()->Forward();
        if (-forward.y > SteepDown) return -_playerProvider->Player()->Body()->Forward();
        const Vector3 flat{forward.x, 0, forward.z};
        return glm::length(flat) > 1e-5f ? -glm::normalize(flat) : Vector3{0};
    }

    IPlayerProvider* _playerProvider;
    ICameraManager* _cameraManager;
    IPoliceSystemConfigurations* _configurations;
    ILayersConfig* _layersConfig;
};

}  // namespace

BINDING(PoliceSpawnPointsProvider) { builder.BindInterfacesTo<PoliceSpawnPointsProvider>(); }

void PoliceSpawnPositionUtility::FillAvailableUnitsSpawnPoints(std::vector<Vector3>& availablePositions,
                                                               Vector3 playerPosition, Vector3 playerBackDirection,
                                                               float playerHeight, int pointsAmount,
                                                               const IPoliceSystemConfigurations& configurations,
                                                               std::uint32_t environmentLayers) {
    const Vector3 back{playerBackDirection.x, 0, playerBackDirection.z};
    std::vector<Edge> edges;
    for (float offset : {0.0f, 15.0f, 30.0f}) {  // degrees
        if (static_cast<int>(edges.size()) >= pointsAmount) break;
        AddAvailablePoints(edges, configurations, environmentLayers, playerPosition, back, offset, playerHeight / 2);
    }
    for (int i = 0; i < pointsAmount && !edges.empty(); ++i) {
        availablePositions.push_back(TakeBestPosition(edges, playerPosition));
    }
}

}  // namespace game
