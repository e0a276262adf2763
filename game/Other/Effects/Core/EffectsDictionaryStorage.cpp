#include "game/Other/Effects/Core/EffectsDictionaryStorage.h"

namespace game {

DESCRIBE(EffectsDictionaryStorage::EffectContainer, tag, cleanDelay, prewarmAmount, prefabs)
DESCRIBE(EffectsDictionaryStorage, list)

}  // namespace game
