#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class ICameraManager;

/// On a cutscene's own camera: while it is on, the game's isn't drawn.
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
