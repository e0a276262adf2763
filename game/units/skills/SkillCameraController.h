#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class ICameraManager;

/// While it is on, the game's camera leaves the picture to somebody else.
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
