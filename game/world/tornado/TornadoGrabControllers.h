/*
 * Wraps a unit, a car or a destroyable prop so that a tornado can hold it through one interface.
 * TornadoOrbitPoint drives the result: it calls Simulate with the place's current position, asks
 * ReadyToThrow, calls Throw along the circle and finishes with Dispose. The abstract base shares
 * the pull, the damage timer and the holding time, and each kind supplies its own DealDamage. Cars
 * and props can also leave early, by raising OnHandleDestroy, on which the orbit point frees the
 * place.
 */
#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "engine/scene/Component.h"
#include "game/world/tornado/ITornadoGrabController.h"
#include "game/world/tornado/TornadoSettings.h"

namespace engine {
class RigidBody;
}

namespace game {

class CarVehicleController;
class DamageObject;
class DestroyableProps;
class IUnit;
class IVehicleAvailableService;
class VehicleDestroyableObject;

/// Common to all: pulls a body to its place on the orbit, and damages it once a second.
class AbstractTornadoGrabController : public Lifetime, public ITornadoGrabController {
public:
    Event<>& OnHandleDestroy() override { return _onHandleDestroy; }
    bool ReadyToThrow() const override;
    // Does nothing by default, and none of the three kinds below overrides it.
    void Init(Vector3) override {}

protected:
    explicit AbstractTornadoGrabController(const TornadoSettings& settings);
    void SimulateDamage(float deltaTime);
    void Pull(RigidBody& body, Vector3 target, float deltaTime) const;
    virtual void DealDamage() = 0;
    static DamageObject* Mark(DamageObject* damage);
    void HoldPlayerFor();  // for a time chosen from its settings
    // Only changes the time. The throw itself comes from the orbit point, which asks ReadyToThrow
    // after each Simulate.
    void ThrowWithoutHolding() { _readyToThrowTime = 0; }
    void MakeImmune(IUnit& player) const;

    const TornadoSettings& Settings;  // belongs to the tornado, which outlives this

private:
    float _damageTimer = 0;   // s
    float _readyToThrowTime;  // game time
    Event<> _onHandleDestroy;
};

class UnitTornadoGrabController final : public AbstractTornadoGrabController {
public:
    UnitTornadoGrabController(IUnit& unit, const TornadoSettings& settings);
    IUnit* Unit() const { return _unit.Get(); }  // nullptr: thrown or destroyed
    // The orbit point measures from here when it looks for the nearest free place on the next
    // orbit.
    Vector3 ObjectPosition() const override;
    void Simulate(Vector3 position, float deltaTime) override;
    void Throw(Vector3 direction) override;
    // Called by the orbit point after a throw or a destruction, once the place has been emptied. A
    // move to the next orbit does not call it, as the same controller goes on there.
    void Dispose() override;

private:
    void DealDamage() override;

    Ref<IUnit> _unit;
    Ref<RigidBody> _rootRigidbody;
    bool _isThrow = false;
};

class CarVehicleTornadoGrabController final : public AbstractTornadoGrabController {
public:
    CarVehicleTornadoGrabController(Component* carAI, CarVehicleController& car, VehicleDestroyableObject& body,
                                    const TornadoSettings& settings);
    Vector3 ObjectPosition() const override;
    void Simulate(Vector3 position, float deltaTime) override;
    void Throw(Vector3 direction) override;
    void Dispose() override;

private:
    void DealDamage() override;
    // The orbit point's handler frees the place and calls Dispose before this returns, so nothing
    // that needs the car should be added after it.
    void OnDestroyable() { OnHandleDestroy()(); }

    Ref<Component> _carAI;  // the driver's AI; cars parked by the city have none
    Ref<CarVehicleController> _car;
    Ref<VehicleDestroyableObject> _destroyable;
    Subscription _destruction;
    Ref<IUnit> _driver;
    int _dps;
};

class DestroyablePropsTornadoGrabController final : public AbstractTornadoGrabController {
public:
    DestroyablePropsTornadoGrabController(DestroyableProps& props, const TornadoSettings& settings);
    // Leaves the end of the hold to the orbit point: props go on to the next orbit, get thrown at
    // timeToDrop, or are destroyed.
    bool ReadyToThrow() const override { return false; }
    Vector3 ObjectPosition() const override;
    void Simulate(Vector3 position, float deltaTime) override;
    void Throw(Vector3 direction) override;
    void Dispose() override;

private:
    void DealDamage() override;
    void OnDestroyable() { OnHandleDestroy()(); }

    Ref<DestroyableProps> _props;
    Subscription _destruction;
};

/// Decides what a tornado can catch.
class TornadoGrabControllerFactory final : public Implements<ITornadoGrabControllerFactory> {
public:
    explicit TornadoGrabControllerFactory(IVehicleAvailableService* vehicleAvailableService);
    std::shared_ptr<ITornadoGrabController> TryCreate(const std::set<int>& heldIds, const TornadoSettings& settings,
                                                      Collider& collider, int& id) override;

private:
    bool CanGrab(const CarVehicleController& car) const;

    IVehicleAvailableService& _vehicleAvailableService;
};

}  // namespace game
