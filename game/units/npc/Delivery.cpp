#include "game/units/npc/Delivery.h"

#include <utility>

#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE(Delivery, car, load)

const IVehicle* Delivery::Car() const {
    const IUnit* player = _playerProvider->Player();
    const IVehicle* driven = player == nullptr ? nullptr : player->State()->CurrentVehicle();
    return driven != nullptr && driven->VehicleName() == car ? driven : nullptr;
}

Ref<SceneObject> Delivery::Take() {
    load->GetTransform().SetParent(nullptr);
    load->SetActive(true);
    return std::exchange(load, nullptr);
}

}  // namespace game
