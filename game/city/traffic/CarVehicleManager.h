#pragma once
#include <vector>

#include "engine/base/ReactiveCollection.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/common/INeedInitialize.h"

namespace game {

/// Updates all cars. Those without a driver only refresh their data in every eleventh step.
class CarVehicleManager final
    : public Implements<ICarVehicleManager, ICarVehicleProvider, INeedInitialize, ITickable, IFixedTickable> {
public:
    static constexpr int LogicWheelUpdateFrequency = 11;

    void Register(ICarAI* carAI) override;
    void Unregister(ICarAI* carAI) override;
    void Register(CarVehicleController* vehicle) override;
    void Unregister(CarVehicleController* vehicle) override;
    IReadOnlyReactiveCollection<ICarAI*>& CarVehicles() override { return _carVehicles; }
    std::span<const IVehicle* const> ParkedCars() const override { return _parkedCars; }

    void Initialize() override { _fixedFrame = 0; }
    void Tick() override;
    void FixedTick() override;

private:
    struct Car {
        CarVehicleController* Vehicle;  // nullptr: removed during this step
        ICarAI* AI;                     // nullptr: it has none
    };
    void Remove(const CarVehicleController* vehicle);
    template <class Step> void ForEach(Step step);

    std::vector<Car> _controllers;
    ReactiveCollection<ICarAI*> _carVehicles;
    std::vector<const IVehicle*> _parkedCars;
    int _fixedFrame = 0;
    bool _isStepping = false;
};

}  // namespace game
