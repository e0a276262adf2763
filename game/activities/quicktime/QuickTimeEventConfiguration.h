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

/// A button with a ring that must be filled. Fill is from 0 to 1, times are in seconds.
struct AbstractQteButtonConfiguration : IQuickTimeEventStepConfiguration {
    Sprite icon;
    Vector2 screenSpacePosition{0};  // in the popup
    float maxDuration = 0;
    float decaySpeed = 0;  // fill lost per second
    float hideDelay = 0;   // after the step has ended
    float hideDuration = 0;

    DESCRIBED(AbstractQteButtonConfiguration)
};
struct QteButtonStepConfiguration : AbstractQteButtonConfiguration {
    float oneTapFillAmount = 0;

    DESCRIBED(QteButtonStepConfiguration)
};
struct QteHoldButtonStepConfiguration : AbstractQteButtonConfiguration {  // if maxDuration is 0, it waits forever
    float increaseSpeed = 0;                                              // per second, while held
    bool ignoreComplete = false;                                          // goes on when the ring is full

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
