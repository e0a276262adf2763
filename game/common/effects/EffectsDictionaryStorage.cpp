#include "game/common/effects/EffectsDictionaryStorage.h"

namespace game {

DESCRIBE(EffectsDictionaryStorage::EffectContainer, tag, cleanDelay, prewarmAmount, prefabs)
DESCRIBE(EffectsDictionaryStorage, list)

}  // namespace game
