#pragma once
#include <memory>
#include <vector>

#include "game/metagame/core/ContentItem.h"
#include "game/metagame/core/Contents.h"

namespace game {

struct ContentUtils {
    /// What is no resource as it is, then one item for each kind of resource, with the rarity of its first one.
    static std::vector<ContentItem> AppendItemsByContentType(const std::vector<ContentItem>& contentSet);

    /// Of one kind of resource, in all.
    template <class Kind> static int GetResourceAmount(const std::vector<std::shared_ptr<IContent>>& contentSet) {
        return Sum(contentSet,
                   [](const IResource& resource) { return dynamic_cast<const Kind*>(&resource) != nullptr; });
    }

private:
    static int Sum(const std::vector<std::shared_ptr<IContent>>& contentSet, bool (*counts)(const IResource&));
};

}  // namespace game
