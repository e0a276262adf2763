#include "game/common/effects/EffectSelector.h"

namespace game {

DESCRIBE(EffectSelector, tag)

}  // namespace game
