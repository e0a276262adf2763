#include "game/vehicles/looks/DashboardInsideCar.h"

#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {

DESCRIBE_DERIVED(DashboardInsideCar, DamageableObject, SpeedArrow, RPMArrow, MaxSpeed, MinSpeedAngle, MaxSpeedAngle,
                 MinRPMAngle, MaxRPMAngle)

void DashboardInsideCar::OnStart() {
    _car = Object().GetInParents<CarController>(true);
    if (_car) return;
    Log::Error("Car in parent not found");
    Object().Destroy();
}

void DashboardInsideCar::OnUpdate() {
    if (!_car || IsDead()) return;
    Turn(MaxSpeed == 0 ? 0 : _car->CurrentSpeed() / MaxSpeed, _car->EngineRPM() / _car->MaxRPM());
}
void DashboardInsideCar::OnDisabled() { Turn(0, 0); }

void DashboardInsideCar::Turn(float speedShare, float rpmShare) {
    const Vector3 forward{0, 0, 1};
    if (SpeedArrow) SpeedArrow->SetLocalRotation(AngleAxis(Lerp(MinSpeedAngle, MaxSpeedAngle, speedShare), forward));
    if (RPMArrow) RPMArrow->SetLocalRotation(AngleAxis(Lerp(MinRPMAngle, MaxRPMAngle, rpmShare), forward));
}

}  // namespace game
