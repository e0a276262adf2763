#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

/// Shows the picture of the off-screen camera, between the parts of a window drawn before and after it. If the camera's
/// background is see-through, the window shows behind its objects. The last picture stays while the window fades out.
class CameraView : public Graphic {
public:
    void Draw(UiBatch& batch) const override;

protected:
    void OnEnabled() override { _hasPicture = false; }
    void OnLateUpdate() override;

private:
    bool _hasPicture = false;  // since the window was opened

    DESCRIBED(CameraView)
};

}  // namespace engine
