#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class ICameraManager;

/// For a cutscene's own camera: while this is enabled, the game's camera doesn't render.
class CameraRenderActivatorComponent : public Component {
public:
    void SetCameraManager(ICameraManager* cameraManager);

protected:
    void OnEnabled() override { SetIsRenderingActive(false); }
    void OnDisabled() override { SetIsRenderingActive(true); }

private:
    void SetIsRenderingActive(bool isActive);
    ICameraManager* _cameraManager = nullptr;
    DESCRIBED(CameraRenderActivatorComponent)
};

}  // namespace game
