#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class RigidBody;
}

namespace game {
using namespace engine;

/// A pad that gives cars a push if they cross it in the right direction, once per crossing.
class SpeedUpPowerUpTrigger : public Component {
public:
    static constexpr float MaxAngleForSpeedUp = 80;  // degrees between its direction and the car's

    float SpeedUpForce = 3;     // m/s²
    float SpeedUpDuration = 1;  // s

protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    std::vector<const RigidBody*> _carsInTrigger;

    DESCRIBED(SpeedUpPowerUpTrigger)
};

}  // namespace game
