#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"

namespace engine {
class Material;
}

namespace game {
using namespace engine;

enum class RenderQueueType { Default, Manual };
DESCRIBE_ENUM(RenderQueueType, Default, Manual)

struct RenderQueueTypeData {
    RenderQueueType type = RenderQueueType::Default;
    OrderedMap<int, std::vector<Material*>> config;  // by the queue value they get

    DESCRIBED(RenderQueueTypeData)
};
struct RenderQueueConfig {
    std::vector<RenderQueueTypeData> configSet;

    const OrderedMap<int, std::vector<Material*>>* TryGetConfig(RenderQueueType queueType) const {
        for (const RenderQueueTypeData& data : configSet) {
            if (data.type == queueType) return &data.config;
        }
        return nullptr;
    }

    DESCRIBED(RenderQueueConfig)
};

}  // namespace game
