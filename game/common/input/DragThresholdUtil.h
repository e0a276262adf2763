#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// On a dense screen a finger moves over more pixels before that is a drag. Once for each run of the program.
class DragThresholdUtil : public Component {
public:
    static float ThresholdFor(float pixels, float dotsPerInch);
    static void Apply(int pixels);  // of a usual screen

protected:
    void OnStart() override;
    DESCRIBED(DragThresholdUtil)
};

}  // namespace game
