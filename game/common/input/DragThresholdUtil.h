#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// On a dense screen, a finger must move over more pixels before it counts as dragging. Applied once per run.
class DragThresholdUtil : public Component {
public:
    static float ThresholdFor(float pixels, float dotsPerInch);
    static void Apply(int pixels);  // on an ordinary screen

protected:
    void OnStart() override;
    DESCRIBED(DragThresholdUtil)
};

}  // namespace game
