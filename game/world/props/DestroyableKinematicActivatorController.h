#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class CarVehicleController;
class DestroyableProps;
class VehicleSeatPlace;

/// A volume ahead of a car with a driver: wakes the props it is about to hit, and puts them back to sleep if it misses.
class DestroyableKinematicActivatorController : public Component {
public:
    static constexpr float HeavyObjectMass = 1999, MediumObjectMass = 999;  // kg: props above this …
    static constexpr int MinimalSpeedForHeavyObject = 100,
                         MinimalSpeedForMediumObject = 50;  // … need at least these km/h

    bool CanDisableKinematic(float mass) const;

protected:
    void OnCreated() override;
    void OnFixedUpdate() override { CheckDestroyableProps(); }
    void OnDisabled() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;

private:
    struct Woken {
        Ref<DestroyableProps> Props;
        float Distance;  // m²; once farther away, it has been passed
    };
    void EnableCollider(bool isOccupied);
    void CheckDestroyableProps();
    float SquaredDistanceTo(const Component& other) const;

    Ref<Collider> _collider;  // if missing, its object's own
    Ref<CarVehicleController> _carVehicleController;
    Ref<VehicleSeatPlace> _driverSeatPlace;
    Subscription _seatChanges;
    std::vector<Woken> _destroyableProps;

    DESCRIBED(DestroyableKinematicActivatorController)
};

}  // namespace game
