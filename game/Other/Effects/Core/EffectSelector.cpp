#include "game/Other/Effects/Core/EffectSelector.h"

namespace game {

DESCRIBE(EffectSelector, tag)

}  // namespace game
