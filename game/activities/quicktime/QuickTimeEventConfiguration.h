#pragma once
#include <memory>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/ui/Sprite.h"
#include "game/activities/quicktime/IQuickTimeEvent.h"
#include "game/ui/popups/VignetteBlinkConfig.h"

namespace game {
using namespace engine;

using QteStepConfigurations = std::vector<std::shared_ptr<IQuickTimeEventStepConfiguration>>;

struct QuickTimeEventConfiguration : IQuickTimeEventConfiguration {
    std::span<const std::shared_ptr<IQuickTimeEventStepConfiguration>> Sequence() const override { return steps; }

    QteStepConfigurations steps;

    DESCRIBED(QuickTimeEventConfiguration)
};

/// A button whose ring has to be filled. The fill ranges from 0 to 1; times are in seconds.
struct AbstractQteButtonConfiguration : IQuickTimeEventStepConfiguration {
    Sprite icon;
    Vector2 screenSpacePosition{0};  // on the popup
    float maxDuration = 0;
    float decaySpeed = 0;  // how much fill is lost each second
    float hideDelay = 0;   // after the end of the step
    float hideDuration = 0;

    DESCRIBED(AbstractQteButtonConfiguration)
};
struct QteButtonStepConfiguration : AbstractQteButtonConfiguration {
    float oneTapFillAmount = 0;

    DESCRIBED(QteButtonStepConfiguration)
};
struct QteHoldButtonStepConfiguration : AbstractQteButtonConfiguration {  // without a maxDuration it has no limit
    float increaseSpeed = 0;                                              // per second, while the button is held
    bool ignoreComplete = false;                                          // continues even after it is full

    DESCRIBED(QteHoldButtonStepConfiguration)
};
struct QteParallelStepsConfiguration : IQuickTimeEventStepConfiguration {
    QteStepConfigurations parallelSteps;

    DESCRIBED(QteParallelStepsConfiguration)
};
struct QteShowVignetteStepConfig : IQuickTimeEventStepConfiguration {
    VignetteBlinkConfig blinkConfig;

    DESCRIBED(QteShowVignetteStepConfig)
};
struct QteWaitStepConfiguration : IQuickTimeEventStepConfiguration {
    float duration = 0;

    DESCRIBED(QteWaitStepConfiguration)
};

}  // namespace game
