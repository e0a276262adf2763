#pragma once
#include "engine/base/Ref.h"
#include "game/camera/CameraRigVehicleExtensions.h"

namespace game {

class IUnitAroundDetector;

/// Goes farther away and looks down more steeply for a while.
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

/// While the player lies on the ground: at the usual angle his body is below the picture.
class CameraRigFallenPlayer : public CameraRigFromAbove {
    bool IsWanted(const IUnit& player) override;
    DESCRIBED(CameraRigFallenPlayer)
};

/// While enemies stand around the player, who has nothing in his hands: at the usual angle he hides whom he strikes,
/// and the others are beside the picture.
class CameraRigBrawl : public CameraRigFromAbove {
    bool IsWanted(const IUnit& player) override;

    Ref<IUnitAroundDetector> _around;

    DESCRIBED(CameraRigBrawl)
};

}  // namespace game
