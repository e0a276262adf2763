#include "game/activities/missions/stages/parts/CarParking.h"

#include "game/city/traffic/CarUtility.h"
#include "game/common/MissionPoints.h"
#include "game/units/IUnit.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {

void CarParking::ExitAndPark(IUnit* player, const IMissionPointProvider& points, const MissionPointId& place) {
    IVehicle* car = player->State()->CurrentVehicle();
    if (car == nullptr) return;
    const MissionPointConfig& point = points.Get(place);
    UnitVehicleUtility::TryLeaveVehicle(player);
    CarUtility::TeleportTo(*car, CarUtility::FindRoom(*car, point.Position(), point.Rotation()), point.Rotation());
}

}  // namespace game
