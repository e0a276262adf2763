#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

/// Shows what the camera that is off the screen sees, between what a window draws before and after it. Where nothing
/// stands before that camera the window shows through, if its background is see-through.
class CameraView : public Graphic {
public:
    void Draw(UiBatch& batch) const override;

protected:
    void OnLateUpdate() override;

    DESCRIBED(CameraView)
};

}  // namespace engine
