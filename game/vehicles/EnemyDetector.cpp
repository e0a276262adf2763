#include "game/vehicles/EnemyDetector.h"

#include <algorithm>

#include "engine/navigation/NavigationObstacle.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/CarConfiguration.h"
#include "game/vehicles/CarVehicleController.h"

namespace game {
namespace {

constexpr float ObstacleSpeed = 5 / 3.6f;  // m/s

}  // namespace

DESCRIBE(EnemyDetector, _carVehicle)

void EnemyDetector::OnCreated() {
    Object().SetLayer(static_cast<int>(Layer::UnitDetector));
    if (!_carVehicle) _carVehicle = Object().GetInParents<CarVehicleController>(true);
}

void EnemyDetector::OnStart() {
    if (_sphereCollider == nullptr) Initialize(nullptr);  // traffic cars are initialised by their AI
}

void EnemyDetector::Initialize(const CarConfiguration* configuration) {
    _obstacle = Object().Get<NavigationObstacle>();
    _sphereCollider = Object().Get<SphereCollider>();
    _isActive = _countEnteredEnemies > 0;
    if (_obstacle != nullptr) _obstacle->SetEnabled(_isActive);
    if (_sphereCollider == nullptr) return;
    _sphereCollider->SetTrigger(true);
    _sphereCollider->SetRadius(configuration != nullptr ? configuration->enemyDetectorRadius
                                                        : DefaultEnemyDetectorRadius);
}

void EnemyDetector::OnUpdate() {
    if (_carVehicle) SetObstacle(_carVehicle->Speed() < ObstacleSpeed);
}
void EnemyDetector::SetObstacle(bool isActive) {
    if (_obstacle == nullptr || _isActive == isActive) return;
    _isActive = isActive;
    _obstacle->SetEnabled(isActive);
}

void EnemyDetector::OnTriggerEntered(Collider&, Collider& other) {
    if (other.Object().Layer() == static_cast<int>(Layer::Unit)) ++_countEnteredEnemies;
}
void EnemyDetector::OnTriggerLeft(Collider&, Collider& other) {
    if (other.Object().Layer() == static_cast<int>(Layer::Unit))
        _countEnteredEnemies = std::max(_countEnteredEnemies - 1, 0);
}

}  // namespace game
