#pragma once
#include "game/units/UnitComponent.h"

namespace engine {
class SphereCollider;
}

namespace game {

/// While a car is near, a unit's limbs are bodies that the car can knock.
class KinematicActivator : public UnitComponent {
public:
    void Reset();

protected:
    void OnEnabled() override;
    void OnDisabled() override { Reset(); }
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    Ref<SphereCollider> sphereCollider;  // the trigger
    int _detectedCarCount = 0;           // colliders of cars

    DESCRIBED(KinematicActivator)
};

}  // namespace game
