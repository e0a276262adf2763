#pragma once
#include "engine/base/Ref.h"
#include "game/vehicles/damage/DamageableObject.h"

namespace game {

class CarController;

/// The needles in front of the driver. They freeze when the dashboard is broken.
class DashboardInsideCar : public DamageableObject {
public:
    Ref<Transform> SpeedArrow, RPMArrow;
    float MaxSpeed = 0;                          // m/s, at the end of the scale
    float MinSpeedAngle = 0, MaxSpeedAngle = 0;  // degrees
    float MinRPMAngle = 0, MaxRPMAngle = 0;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void Turn(float speedShare, float rpmShare);

    Ref<CarController> _car;
    DESCRIBED(DashboardInsideCar)
};

}  // namespace game
