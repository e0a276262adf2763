#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class ICarVehicleManager;

/// Makes a car that was put into a scene one that can be driven away. Cars of the traffic have their own ways.
class ParkedCar : public Component {
public:
    void Construct(ICarVehicleManager* carVehicleManager) { _carVehicleManager = carVehicleManager; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    ICarVehicleManager* _carVehicleManager = nullptr;

    DESCRIBED(ParkedCar)
};

}  // namespace game
