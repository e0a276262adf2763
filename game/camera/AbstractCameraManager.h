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
    bool detachFromParent = false;  // it stands on its own, also when another scene comes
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

    /// The rig has made a camera live.
    void ActivateCamera(RigCamera* incoming, RigCamera* outgoing) { _onCameraActivate(incoming, outgoing); }
    void SetGameCameraConfiguration(CameraType cameraType);  // only the Game camera has one
    /// So that the next camera looks where this one does, where that is wanted.
    bool TrySetNextCameraAxisRotations(CameraType nextCamera);
    void SetActiveCamera(CameraType nextCamera);
    // All but the static camera.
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
    /// Where a camera is put by a reset.
    virtual const Transform& ReferencePose() const { return GetTransform(); }

private:
    Event<RigCamera*, RigCamera*> _onCameraActivate;
    CameraType _currentCamera = CameraType::None;
    IThirdPersonCameraConfig* _thirdPersonConfig = nullptr;
    Ref<Transform> _targetUnit;

    DESCRIBED(AbstractCameraManager)
};

}  // namespace game
