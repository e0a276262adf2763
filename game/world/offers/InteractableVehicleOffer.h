#pragma once
#include <memory>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/units/interactions/IInteractableOffer.h"

namespace game {

class CarVehicleController;
struct VehicleContent;

/// Put on a car that has to be paid for. The code that takes the payment also seats the player.
class InteractableVehicleOffer : public Component, public IInteractableOffer {
public:
    std::shared_ptr<const IPrice> Price() const override { return price; }
    std::shared_ptr<IContent> Content() const override;
    void Claim(Transform*, IGameEventTrackSystem*, SignalBus&) override {}

private:
    CarVehicleController* carVehicleController = nullptr;  // if missing, that of the same object
    std::shared_ptr<IPrice> price;
    mutable std::shared_ptr<VehicleContent> _vehicleContent;
    DESCRIBED(InteractableVehicleOffer)
};

}  // namespace game
