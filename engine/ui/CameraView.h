#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

/// Shows the picture of the off-screen camera, between the parts of a window drawn before and after it. If the camera's
/// background is see-through, the window shows behind its objects.
class CameraView : public Graphic {
public:
    void Draw(UiBatch& batch) const override;

protected:
    void OnLateUpdate() override;

    DESCRIBED(CameraView)
};

}  // namespace engine
