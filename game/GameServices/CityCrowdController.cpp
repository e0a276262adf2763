#include "game/GameServices/CityCrowdController.h"

#include "engine/base/Log.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/Features/DynamicObjects/DynamicObjectGroups.h"
#include "game/Features/PassengerControl/VehicleTheftSignal.h"
#include "game/Features/SceneGrid/ISceneGrid.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/CoreUnit/IUnit.h"

namespace game {

BINDING(CityCrowdController) { builder.BindInterfacesTo<CityCrowdController>(); }

void CityCrowdController::Initialize() {
    _signalBus->Subscribe<VehicleTheftSignal>({this, &CityCrowdController::OnVehicleTheft});
    _npcGroup =
        dynamic_cast<NpcDynamicObjectGroup*>(_dynamicObjectsService->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
}
void CityCrowdController::Dispose() {
    _signalBus->Unsubscribe<VehicleTheftSignal>({this, &CityCrowdController::OnVehicleTheft});
}
void CityCrowdController::OnVehicleTheft(const VehicleTheftSignal& signal) {
    if (signal.Driver->IsPlayer()) return;
    if (_npcGroup == nullptr || !_npcGroup->TryInsert(signal.Driver)) {
        Log::Error("Can't insert driver to crowd");  // no reason to stop the theft halfway
    }
}

}  // namespace game
