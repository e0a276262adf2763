#pragma once
#include <cstdint>

#include "engine/base/Quaternion.h"
#include "engine/camera/RigExtension.h"

namespace game {
using namespace engine;

/// Keeps the crosshair's target in view when this camera takes over from another.
class LookAtCrosshairOnTransition : public RigExtension {
public:
    void OnStage(RigCamera& camera, RigStage stage, RigState& state, float seconds) override;
    bool OnTransitionFrom(RigCamera* outgoing, Vector3 up, float seconds) override;

private:
    RigStage applyAfter = RigStage::Aim;
    std::uint32_t layerMask = 0;
    Quaternion _angle{1, 0, 0, 0};

    DESCRIBED(LookAtCrosshairOnTransition)
};

}  // namespace game
