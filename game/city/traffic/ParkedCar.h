#pragma once
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class ICarVehicleManager;
class IGameFeaturesConfiguration;

/// Makes a car placed in a scene drivable. Traffic cars don't need this.
class ParkedCar : public Component {
public:
    void Construct(ICarVehicleManager* carVehicleManager, IGameFeaturesConfiguration* gameFeaturesConfiguration) {
        _carVehicleManager = carVehicleManager;
        _gameFeaturesConfiguration = gameFeaturesConfiguration;
    }

protected:
    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void FindRoom();

    Subscription _restored;
    ICarVehicleManager* _carVehicleManager = nullptr;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration = nullptr;

    DESCRIBED(ParkedCar)
};

}  // namespace game
