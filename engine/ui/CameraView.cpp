#include "engine/ui/CameraView.h"

#include <cmath>

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiBatch.h"
#include "engine/ui/UiTransform.h"

namespace engine {

DESCRIBE_DERIVED(CameraView, Graphic)

void CameraView::OnLateUpdate() {
    Camera* camera = Camera::OffScreen();
    const auto* canvas = Object().GetInParents<Canvas>(true);
    if (camera == nullptr || canvas == nullptr) return;
    _hasPicture = true;
    // Twice the resolution: smooth edges.
    const Vector2 size = Rect().LocalRect().Size * (canvas->ScaleFactor() * 2);
    camera->SetPictureSize(static_cast<int>(std::lround(size.x)), static_cast<int>(std::lround(size.y)));
}

void CameraView::Draw(UiBatch& batch) const {
    if (_hasPicture) batch.Picture(Rect().LocalRect().Centre(), Rect().LocalRect().Size, Color);
}

}  // namespace engine
