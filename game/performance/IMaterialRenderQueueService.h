/*
 * Declares how a RenderQueueType is resolved to a map from queue values to materials, and the
 * service that gives the materials of the chosen type their queue values.
 */
#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/performance/RenderQueueConfig.h"

namespace engine {
class Material;
}

namespace game {
using namespace engine;

class IRenderQueueConfigurations {
public:
    virtual ~IRenderQueueConfigurations() = default;
    /// Materials by queue value. Empty: nothing changes.
    virtual const OrderedMap<int, std::vector<Material*>>& GetMaterialsConfig(RenderQueueType queueType) const = 0;
};
class IMaterialRenderQueueService {
public:
    virtual ~IMaterialRenderQueueService() = default;
    virtual void SetQueue(RenderQueueType queueType) = 0;
};

}  // namespace game
