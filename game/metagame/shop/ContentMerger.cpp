/*
 * Joins matching money entries of a content list into one each and copies everything else as it
 * is.
 */
#include "game/metagame/shop/ContentMerger.h"

#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"

namespace game {

namespace {

bool IsMoney(const IResource& resource) {
    return dynamic_cast<const Cash*>(&resource) != nullptr || dynamic_cast<const SafeCash*>(&resource) != nullptr;
}

}  // namespace

std::vector<std::shared_ptr<IContent>> ContentMerger::Combine(std::vector<std::shared_ptr<IContent>>& contentSet) {
    std::vector<std::shared_ptr<IContent>> combined;
    for (std::size_t i = 0; i < contentSet.size(); ++i) {
        std::shared_ptr<IContent> merged = contentSet[i]->Clone();
        combined.push_back(merged);
        auto* sum = dynamic_cast<ResourceContent*>(merged.get());
        if (sum == nullptr || !IsMoney(*sum->Resource)) continue;
        // Goes from the end so that erasing an entry doesn't shift those still to be checked.
        // Matching cash of 10 and 5 around another item gives 15 and that item, while the caller's
        // list keeps the 10 and the item.
        for (std::size_t j = contentSet.size() - 1; j > i; --j) {
            if (!merged->IsMatch(*contentSet[j])) continue;
            sum->Resource = Resource::Add(*sum->Resource, *static_cast<ResourceContent&>(*contentSet[j]).Resource);
            contentSet.erase(contentSet.begin() + static_cast<std::ptrdiff_t>(j));
        }
    }
    return combined;
}

}  // namespace game
