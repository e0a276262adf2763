/*
 * Merges two resource lists into a new one by matching each entry against the results so far.
 */
#include "game/metagame/core/ResourceUtils.h"

#include <algorithm>

#include "game/metagame/core/Resources.h"

namespace game {

std::vector<std::shared_ptr<IResource>> ResourceUtils::AppendResources(
    const std::vector<std::shared_ptr<IResource>>& list, const std::vector<std::shared_ptr<IResource>>& resources) {
    std::vector<std::shared_ptr<IResource>> result;
    for (const auto* source : {&list, &resources}) {
        for (const auto& resource : *source) {
            auto known = std::find_if(result.begin(), result.end(),
                                      [&](const auto& entry) { return entry->IsMatch(*resource); });
            if (known == result.end()) {
                // Cloned, so that the result shares no object with either input list.
                result.push_back(resource->Clone());
            } else {
                // The sum must exist before the erase, which invalidates known. Cash 5, HeroToken
                // 1, Cash 3 becomes HeroToken 1, Cash 8, as the merged entry moves to the end.
                auto sum = Resource::Add(**known, *resource);
                result.erase(known);
                result.push_back(std::move(sum));
            }
        }
    }
    return result;
}

}  // namespace game
