#pragma once
#include "game/camera/CameraRigVehicleExtensions.h"

namespace game {

/// Tells the renderer where the player is, so that nothing hides him or his car.
class CameraRigPlayerInSight : public CameraRigPlayerProvider {
public:
    void OnShown(RigCamera& camera, RigState& state, float seconds) override;
    DESCRIBED(CameraRigPlayerInSight)
};

}  // namespace game
