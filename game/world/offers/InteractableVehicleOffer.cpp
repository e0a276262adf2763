/*
 * Presents the car itself as the content of the offer.
 */
#include "game/world/offers/InteractableVehicleOffer.h"

#include "engine/scene/SceneObject.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/vehicles/CarVehicleController.h"

namespace game {

DESCRIBE(InteractableVehicleOffer, carVehicleController, price)

std::shared_ptr<IContent> InteractableVehicleOffer::Content() const {
    // The content is created at the first call and then shared, so it keeps the vehicle id that
    // the car had at that time.
    if (_vehicleContent == nullptr) {
        const auto* car = carVehicleController != nullptr ? carVehicleController : Object().Get<CarVehicleController>();
        _vehicleContent = std::make_shared<VehicleContent>(car->VehicleId());
    }
    return _vehicleContent;
}

}  // namespace game
