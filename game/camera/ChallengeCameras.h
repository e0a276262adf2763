#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace game {
using namespace engine;

class IPlayerProvider;

/// Keeps looking at the player's body, wherever he is thrown.
class LookAtPlayerCamera : public Component {
public:
    void Construct(IPlayerProvider* playerProvider) { _playerProvider = playerProvider; }
    void ShowCamera() { SetIsActive(true); }
    void HideCamera() { SetIsActive(false); }

protected:
    void OnStart() override { cameraObject->SetActive(enabledOnStart); }
    void OnLateUpdate() override;

private:
    void SetIsActive(bool isActive);

    bool enabledOnStart = false;  // only shows its picture: it doesn't follow the player yet
    bool lookAtPlayer = true;
    SceneObject* cameraObject = nullptr;
    IPlayerProvider* _playerProvider = nullptr;
    bool _cameraIsActive = false;

    DESCRIBED(LookAtPlayerCamera)
};

/// Circles the player or his car at the end of a challenge.
class FinishVehicleChallengeCamera : public Component {
public:
    void Construct(IPlayerProvider* playerProvider) { _playerProvider = playerProvider; }

protected:
    void OnLateUpdate() override;

private:
    bool setInToPlayerPosition = false;
    float rotationSpeed = 15;  // degrees per second
    Ref<Transform> transformLookTarget;
    IPlayerProvider* _playerProvider = nullptr;

    DESCRIBED(FinishVehicleChallengeCamera)
};

}  // namespace game
