#include "game/camera/AbstractVirtualCamera.h"

namespace game {

DESCRIBE_DERIVED(AbstractVirtualCamera, AbstractCamera, _virtualCamera)
DESCRIBE_DERIVED(ThirdPersonVirtualCamera, AbstractVirtualCamera)
DESCRIBE_DERIVED(ThirdPersonFollowCamera, AbstractVirtualCamera)

PointOfView* AbstractVirtualCamera::Pov() const {
    return _virtualCamera && _virtualCamera->Turned ? &*_virtualCamera->Turned : nullptr;
}

Vector2 AbstractVirtualCamera::AxisRotations() const {
    const PointOfView* pov = Pov();
    return pov == nullptr ? Vector2{0} : Vector2{pov->Horizontal.Value, pov->Vertical.Value};
}
void AbstractVirtualCamera::SetAxisRotations(Vector2 rotations) {
    if (PointOfView* pov = Pov()) {
        pov->Horizontal.Value = rotations.x;
        pov->Vertical.Value = rotations.y;
    }
}
Vector2 AbstractVirtualCamera::AxisRotationsInput() const {
    const PointOfView* pov = Pov();
    return pov == nullptr ? Vector2{0} : Vector2{pov->Horizontal.Input, pov->Vertical.Input};
}
void AbstractVirtualCamera::SetAxisRotationsInput(Vector2 input) {
    PointOfView* pov = Pov();
    if (!_enableInput || pov == nullptr) return;
    pov->Horizontal.Input = input.x;
    pov->Vertical.Input = input.y;
}

void AbstractVirtualCamera::SetCameraDistance(float distance) {
    if (_virtualCamera && _virtualCamera->Framing) _virtualCamera->Framing->Distance = distance;
}

}  // namespace game
