#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class ICameraManager;

/// While enabled, the game's camera is off, so that another one can take over.
class SkillCameraController : public Component {
public:
    void Construct(ICameraManager* cameraManager) { _cameraManager = cameraManager; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    ICameraManager* _cameraManager = nullptr;

    DESCRIBED(SkillCameraController)
};

}  // namespace game
