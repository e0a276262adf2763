#include "game/world/props/ScenePropsStatistic.h"

namespace game {

DESCRIBE(PropsStats, AssetId, amount, estimatedPrewarmAmount, isDestroyableProps, minimalForLoadingLevel)
DESCRIBE(ScenePropsStatistic, propsStatisticSet, totalProps)

}  // namespace game
