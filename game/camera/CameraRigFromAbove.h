#pragma once
#include "engine/base/Ref.h"
#include "game/camera/CameraRigVehicleExtensions.h"

namespace game {

class IUnitAroundDetector;

/// Moves back and looks down more steeply for a while.
class CameraRigFromAbove : public CameraRigPlayerProvider {
public:
    void OnStage(RigCamera& camera, RigStage stage, RigState& state, float seconds) override;

protected:
    virtual bool IsWanted(const IUnit& player) = 0;

private:
    float Tilt = 20;     // degrees more than usual
    float Distance = 1;  // m more than usual
    float Seconds = 0.8f;
    float _share = 0;

    DESCRIBED(CameraRigFromAbove)
};

/// Used while the player lies on the ground: at the usual angle his body is below the picture.
class CameraRigFallenPlayer : public CameraRigFromAbove {
    bool IsWanted(const IUnit& player) override;
    DESCRIBED(CameraRigFallenPlayer)
};

/// Used while enemies surround the player and his hands are empty: at the usual angle he hides the one he is hitting,
/// and the others are outside the picture.
class CameraRigBrawl : public CameraRigFromAbove {
    bool IsWanted(const IUnit& player) override;

    Ref<IUnitAroundDetector> _around;

    DESCRIBED(CameraRigBrawl)
};

}  // namespace game
