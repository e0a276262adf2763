#pragma once
#include "game/camera/CameraRigVehicleExtensions.h"

namespace game {

/// Looks down on the player while he lies on the ground: at the usual angle his body is below the picture.
class CameraRigFallenPlayer : public CameraRigPlayerProvider {
public:
    void OnStage(RigCamera& camera, RigStage stage, RigState& state, float seconds) override;

private:
    bool IsPlayerDown();

    float Tilt = 20;     // degrees more than usual
    float Distance = 1;  // m more than usual
    float Seconds = 0.8f;
    float _share = 0;

    DESCRIBED(CameraRigFallenPlayer)
};

}  // namespace game
