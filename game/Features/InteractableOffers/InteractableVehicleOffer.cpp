#include "game/Features/InteractableOffers/InteractableVehicleOffer.h"

#include "engine/scene/SceneObject.h"
#include "game/Vehicles/CarVehicleController.h"
#include "game/Velmora/Common/Metagame/Core/Contents.h"
#include "game/Velmora/Common/Metagame/Core/Prices.h"

namespace game {

DESCRIBE(InteractableVehicleOffer, carVehicleController, price)

std::shared_ptr<IContent> InteractableVehicleOffer::Content() const {
    if (_vehicleContent == nullptr) {
        const auto* car = carVehicleController != nullptr ? carVehicleController : Object().Get<CarVehicleController>();
        _vehicleContent = std::make_shared<VehicleContent>(car->VehicleId());
    }
    return _vehicleContent;
}

}  // namespace game
