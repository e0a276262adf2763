#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

struct PropsStats {
    GameObjectAssetId AssetId;
    int amount = 0;
    int estimatedPrewarmAmount = 0;  // created in advance
    bool isDestroyableProps = false;
    int minimalForLoadingLevel = 0;

    DESCRIBED(PropsStats)
};
/// How many of each prop the city has.
struct ScenePropsStatistic {
    void Clear() {
        propsStatisticSet.clear();
        totalProps = 0;
    }

    std::vector<PropsStats> propsStatisticSet;
    int totalProps = 0;

    DESCRIBED(ScenePropsStatistic)
};

}  // namespace game
