/*
 * Stands in for a driven car where a test needs one on a road but no driving. Initializing it with
 * a road context fills the state and places a vehicle, and the update methods do nothing, so it
 * stays there. The vehicle belongs to a scene object created along with the car.
 */
#pragma once
#include "game/city/traffic/driving/CarState.h"
#include "game/vehicles/ICarAI.h"
#include "tests/game/fakes/TestVehicle.h"

namespace game {

/// A car that never moves.
struct StandingCar : ICarAI {
    // Both events are one object, so raising either would reach the listeners of both.
    Event<>& OnHandleDestroy() override { return _event; }
    Event<>& OnHealthChanged() override { return _event; }
    const std::string& Id() const override { return _car.VehicleName(); }
    CarType Type() const override { return CarType::Base; }
    const CarConfiguration* Configuration() const override { return nullptr; }
    CarState& State() override { return _state; }
    const CarState& State() const override { return _state; }
    bool IsExist() const override { return true; }
    void Construct(const CarConfiguration&) override {}
    void Initialize(float) override {}
    void Initialize(const RoadContext& road, float startSpeed) override {
        // Until this call the state has no link to the vehicle.
        _state.CurrentCar = &_car;
        _state.CurrentRoad = road;
        // The position is taken from the state, so it has to be set there before this call.
        _car.SetPosition(_state.InitialPosition);
        _car.SignedSpeed = startSpeed;
    }
    void Destroy() override {}
    void UpdateAI() override {}
    void UpdatePhysics() override {}
    void SetActive(bool) override {}
    void Reset() override {}
    void ResetHealth() override {}
    void InteractDestroyableObject() override {}
    void LeaveAllUnitsFromVehicle() override {}

private:
    TestVehicle& _car = *SceneObject::Create("Car")->Add<TestVehicle>();
    CarState _state;
    Event<> _event;
};

}  // namespace game
