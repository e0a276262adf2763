#pragma once
#include <memory>
#include <vector>

#include "game/metagame/core/IResource.h"

namespace game {

struct ResourceUtils {
    /// One resource for each kind and key, with the sum of both lists, in the order in which they came last. All are
    /// new.
    static std::vector<std::shared_ptr<IResource>> AppendResources(
        const std::vector<std::shared_ptr<IResource>>& list, const std::vector<std::shared_ptr<IResource>>& resources);
};

}  // namespace game
