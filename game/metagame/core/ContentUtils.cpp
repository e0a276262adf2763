/*
 * Merges the resources in a list of content items and totals the resources of one kind. Both tell
 * resources from other contents by a `dynamic_cast` to `ResourceContent`, which also passes over
 * null contents.
 */
#include "game/metagame/core/ContentUtils.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "game/metagame/core/ResourceUtils.h"

namespace game {

namespace {

// Null if the item holds no resource content. The result points into that content, so it is valid
// only while the content lives.
const std::shared_ptr<IResource>* ResourceOfItem(const ContentItem& item) {
    auto* content = dynamic_cast<const ResourceContent*>(item.Content.get());
    return content == nullptr ? nullptr : &content->Resource;
}

}  // namespace

std::vector<ContentItem> ContentUtils::AppendItemsByContentType(const std::vector<ContentItem>& contentSet) {
    std::vector<ContentItem> result;
    std::vector<std::shared_ptr<IResource>> resources;
    for (const ContentItem& item : contentSet) {
        if (auto* resource = ResourceOfItem(item)) {
            resources.push_back(*resource);
        } else {
            result.push_back(item);
        }
    }
    for (const auto& merged : ResourceUtils::AppendResources(resources, {})) {
        // Finds the first item that went into the merged resource, in the original order, to take
        // its rarity and hidden state: if that one is hidden, so is the merged item. The end isn't
        // checked, so each merged resource has to match one of those passed in.
        const ContentItem& first = *std::find_if(contentSet.begin(), contentSet.end(), [&](const ContentItem& item) {
            auto* resource = ResourceOfItem(item);
            return resource != nullptr && (*resource)->IsMatch(*merged);
        });
        result.emplace_back(std::make_shared<ResourceContent>(merged), first.Rarity, first.IsHide);
    }
    return result;
}

int ContentUtils::Sum(const std::vector<std::shared_ptr<IContent>>& contentSet, bool (*counts)(const IResource&)) {
    // Adds up in 64 bits and clamps at the end: two amounts of 2,000,000,000 give 2,147,483,647
    // instead of overflowing.
    std::int64_t sum = 0;
    for (const auto& content : contentSet) {
        auto* held = dynamic_cast<const ResourceContent*>(content.get());
        if (held != nullptr && held->Resource != nullptr && counts(*held->Resource)) sum += held->Resource->Amount();
    }
    return static_cast<int>(
        std::clamp<std::int64_t>(sum, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

}  // namespace game
