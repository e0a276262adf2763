#include "game/vehicles/simulation/VehicleDriveReceiver.h"

#include <algorithm>

#include "engine/base/Math.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/simulation/VehicleController.h"

namespace game {

DESCRIBE_DERIVED(VehicleDriveReceiver, MoveableDO, SteerPercent, DriveReceiver, Vehicle, View)
DESCRIBE_DERIVED(GroundlessDriveReceiver, VehicleDriveReceiver, MaxBrakeTorque)

bool VehicleDriveReceiver::IsSteeringWheel() const { return !Approximately(SteerPercent, 0); }

void VehicleDriveReceiver::OnCreated() {
    MoveableDO::OnCreated();
    if (!Vehicle) Vehicle = Object().GetInParents<VehicleController>(true);
    if (Vehicle) _rb = Vehicle->Object().Get<engine::RigidBody>();
    _localPositionOnAwake = GetTransform().LocalPosition();
}

float GroundlessDriveReceiver::CurrentMaxSlip() const { return std::max(_currentForwardSlip, _currentSidewaysSlip); }

void GroundlessDriveReceiver::SetCurrentGroundConfig(std::shared_ptr<const GroundConfig> config) {
    if (_currentGroundConfig == config) return;
    _currentGroundConfig = std::move(config);
    if (_currentGroundConfig != nullptr) _groundStiffness = _currentGroundConfig->WheelStiffness;
}

void GroundlessDriveReceiver::ForgetSlip() {
    _currentForwardSlip = _currentSidewaysSlip = 0;
    _forwardSlipNormalized = _sidewaysSlipNormalized = _slipNormalized = 0;
}

void GroundlessDriveReceiver::DoDeath() {
    VehicleDriveReceiver::DoDeath();
    ForgetSlip();
    SetEnabled(false);
}

}  // namespace game
