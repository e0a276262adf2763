#pragma once
#include <memory>
#include <vector>

#include "game/metagame/core/ContentItem.h"
#include "game/metagame/core/Contents.h"

namespace game {

struct ContentUtils {
    /// Everything that isn't a resource, followed by one item for each kind of resource, with the rarity of the first.
    static std::vector<ContentItem> AppendItemsByContentType(const std::vector<ContentItem>& contentSet);

    /// The total of one kind of resource.
    template <class Kind> static int GetResourceAmount(const std::vector<std::shared_ptr<IContent>>& contentSet) {
        return Sum(contentSet,
                   [](const IResource& resource) { return dynamic_cast<const Kind*>(&resource) != nullptr; });
    }

private:
    static int Sum(const std::vector<std::shared_ptr<IContent>>& contentSet, bool (*counts)(const IResource&));
};

}  // namespace game
