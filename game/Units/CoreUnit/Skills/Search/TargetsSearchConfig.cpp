#include "game/Units/CoreUnit/Skills/Search/TargetsSearchConfig.h"

namespace game {

DESCRIBE(TargetsSearchConfig, DistanceFactor, AngleFactor, ForwardType)

}  // namespace game
