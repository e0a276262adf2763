#pragma once
#include <cstdint>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace game {
using namespace engine;

class IPlayerProvider;

/// Cuts straight to a cutscene's camera, without a transition, and hides the markers meant for the player.
class CutsceneCameraActivationHandler : public Component {
public:
    void Construct(IPlayerProvider* playerProvider) { _playerProvider = playerProvider; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    IPlayerProvider* _playerProvider = nullptr;

    DESCRIBED(CutsceneCameraActivationHandler)
};

/// Keeps the camera of a finishing move off if it would be inside a wall.
class SafeFatalityCameraController : public Component {
protected:
    void OnEnabled() override;

private:
    Ref<Transform> sphereCenter;
    float sphereRadius = 0;
    std::uint32_t obstacleLayerMask = 0;

    DESCRIBED(SafeFatalityCameraController)
};

}  // namespace game
