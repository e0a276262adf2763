#include "game/activities/quicktime/QuickTimeEventConfiguration.h"

namespace game {

DESCRIBE(QuickTimeEventConfiguration, steps)
DESCRIBE(AbstractQteButtonConfiguration, icon, screenSpacePosition, maxDuration, decaySpeed, hideDelay, hideDuration)
DESCRIBE_DERIVED(QteButtonStepConfiguration, AbstractQteButtonConfiguration, oneTapFillAmount)
DESCRIBE_DERIVED(QteHoldButtonStepConfiguration, AbstractQteButtonConfiguration, increaseSpeed, ignoreComplete)
DESCRIBE(QteParallelStepsConfiguration, parallelSteps)
DESCRIBE(QteShowVignetteStepConfig, blinkConfig)
DESCRIBE(QteWaitStepConfiguration, duration)

}  // namespace game
