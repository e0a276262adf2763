#pragma once
#include <memory>
#include <vector>

#include "game/metagame/core/IResource.h"

namespace game {

struct ResourceUtils {
    /// Adds up both lists: one new resource for each kind and key, in the order of their last occurrence.
    static std::vector<std::shared_ptr<IResource>> AppendResources(
        const std::vector<std::shared_ptr<IResource>>& list, const std::vector<std::shared_ptr<IResource>>& resources);
};

}  // namespace game
