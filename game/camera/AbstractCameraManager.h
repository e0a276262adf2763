#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "engine/scene/Component.h"
#include "game/camera/ICameraManager.h"
#include "game/camera/IThirdPersonCamera.h"

namespace game {

struct ThirdPersonCameraContainer {
    game::CameraType CameraType = game::CameraType::None;
    bool detachFromParent = false;  // separated from its parent, so that it survives a change of scene
    Ref<IThirdPersonCamera> Camera;

    DESCRIBED(ThirdPersonCameraContainer)
};

/// Owns the player's cameras, one for each situation, and says which one is live.
class AbstractCameraManager : public Component, public ICameraManager {
public:
    using Implemented = InterfaceList<ICameraManager>;

    void Construct(IThirdPersonCameraConfig* thirdPersonConfig) { _thirdPersonConfig = thirdPersonConfig; }
    Event<RigCamera*, RigCamera*>& OnCameraActivate() override { return _onCameraActivate; }
    IThirdPersonCamera* PlayerCamera() const override;
    void SetTarget(Transform* target) override;
    void ResetCameraPosition(IThirdPersonCamera* camera) override;

    /// Called when the rig has made a camera live.
    void ActivateCamera(RigCamera* incoming, RigCamera* outgoing) { _onCameraActivate(incoming, outgoing); }
    void SetGameCameraConfiguration(CameraType cameraType);  // only the Game camera has one
    /// Makes the next camera look the same way as this one, if that is wanted for these two.
    bool TrySetNextCameraAxisRotations(CameraType nextCamera);
    void SetActiveCamera(CameraType nextCamera);
    // Affects all but the static camera.
    void SetRoosterTarget(Transform* target);
    void SetRoosterFollow(Transform* target) { SetRoosterTarget(target); }
    CameraType CurrentCamera() const { return _currentCamera; }

    std::vector<ThirdPersonCameraContainer> CameraContainers;

protected:
    void OnCreated() override;
    void OnUpdate() override { UpdateCamera(); }
    virtual void WakeUp() {}
    virtual void UpdateCamera() {}
    virtual bool CanSetNextCameraAxisRotations(CameraType current, CameraType next) const = 0;
    /// The pose that a reset gives to a camera.
    virtual const Transform& ReferencePose() const { return GetTransform(); }

private:
    Event<RigCamera*, RigCamera*> _onCameraActivate;
    CameraType _currentCamera = CameraType::None;
    IThirdPersonCameraConfig* _thirdPersonConfig = nullptr;
    Ref<Transform> _targetUnit;

    DESCRIBED(AbstractCameraManager)
};

}  // namespace game
