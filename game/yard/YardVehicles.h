#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class BikeController;
class CarController;
class VehicleController;

/// Updates a vehicle with rolling wheels and a body that dents, in scenes where no service of the city does.
class YardSteps : public Component {
protected:
    void OnStart() override;
    void OnFixedUpdate() override;
    void OnUpdate() override;

private:
    VehicleController* _vehicle = nullptr;
    DESCRIBED(YardSteps)
};

/// Hitches its trailer to a car.
class YardHitch : public Component {
public:
    Ref<CarController> Tractor;

protected:
    void OnStart() override;

private:
    DESCRIBED(YardHitch)
};

/// Throws the rider off when the bike crashes, then sets the bike up again after a while.
class YardBike : public Component {
protected:
    void OnStart() override;

private:
    void OnCrash();
    Routine SetUpAgain();

    BikeController* _bike = nullptr;
    DESCRIBED(YardBike)
};

}  // namespace game
