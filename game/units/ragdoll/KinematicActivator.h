#pragma once
#include <vector>

#include "game/units/UnitComponent.h"

namespace engine {
class SphereCollider;
}

namespace game {

/// While a moving car is near, a unit's limbs are bodies that it can knock about. Stationary cars don't count.
class KinematicActivator : public UnitComponent {
public:
    void Reset();

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override { Reset(); }
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    Ref<SphereCollider> sphereCollider;  // the trigger
    std::vector<Ref<Collider>> _cars;    // colliders of nearby cars

    DESCRIBED(KinematicActivator)
};

}  // namespace game
