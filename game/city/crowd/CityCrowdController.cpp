#include "game/city/crowd/CityCrowdController.h"

#include "engine/base/Log.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/common/Binding.h"
#include "game/common/SignalBus.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/units/IUnit.h"
#include "game/vehicles/seats/VehicleTheftSignal.h"

namespace game {

BINDING(CityCrowdController) { builder.BindInterfacesTo<CityCrowdController>(); }

void CityCrowdController::Initialize() {
    _thefts = _signalBus->Listen<VehicleTheftSignal>({this, &CityCrowdController::OnVehicleTheft});
    _npcGroup =
        dynamic_cast<NpcDynamicObjectGroup*>(_dynamicObjectsService->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
}
void CityCrowdController::OnVehicleTheft(const VehicleTheftSignal& signal) {
    if (signal.Driver->IsPlayer()) return;
    if (_npcGroup == nullptr || !_npcGroup->TryInsert(signal.Driver)) {
        Log::Error("Can't insert driver to crowd");  // the theft can still go on
    }
}

}  // namespace game
