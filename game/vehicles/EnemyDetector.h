#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class NavigationObstacle;
class SphereCollider;
}  // namespace engine

namespace game {
using namespace engine;

class CarVehicleController;
struct CarConfiguration;

/// Cuts a slow car out of the walkable ground; people then replan their paths on their own.
class EnemyDetector : public Component {
public:
    static constexpr float DefaultEnemyDetectorRadius = 6;  // m

    void Initialize(const CarConfiguration* configuration);  // nullptr: a car without a kind

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override { _countEnteredEnemies = 0; }
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    void SetObstacle(bool isActive);

    Ref<CarVehicleController> _carVehicle;  // if missing, the one above it
    NavigationObstacle* _obstacle = nullptr;
    SphereCollider* _sphereCollider = nullptr;
    int _countEnteredEnemies = 0;
    bool _isActive = false;

    DESCRIBED(EnemyDetector)
};

}  // namespace game
