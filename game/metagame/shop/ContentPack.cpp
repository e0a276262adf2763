/*
 * Rolls the contents of one pack without granting them. A pack marked to drop everything returns
 * its whole list; otherwise a count is drawn first, then for each draw a rarity, and then one
 * content of that rarity by weight. Earlier picks are remembered across draws so that later ones
 * prefer something different. Results are clones, so the caller can't alter the configuration
 * through them.
 */
#include "game/metagame/shop/ContentPack.h"

#include <algorithm>

#include "game/common/EnumerableExtensions.h"
#include "game/metagame/shop/IContentPackConfiguration.h"

namespace game {

ContentPack::ContentPack(ContentPackId id, IContentPackConfiguration* contentPackConfiguration,
                         IRandomService* randomService)
    : _id((AssertUtils::NotEmpty(id, "id"), id)),
      _contentPackConfiguration(AssertUtils::NotNull(contentPackConfiguration, "contentPackConfiguration")),
      _randomService(AssertUtils::NotNull(randomService, "randomService")) {}

std::vector<ContentItem> ContentPack::DropContent() {
    std::vector<ContentItem> items;
    if (_contentPackConfiguration.ShouldDropAll(_id)) {
        for (const auto& [drop, rarity] : _contentPackConfiguration.GetContentDrop(_id)) {
            items.emplace_back(drop->Content->Clone(), rarity, true);
        }
        return items;
    }
    // Holds picks from earlier draws, whatever their rarity. With two kinds in a Rare list and
    // three Rare draws, the third finds both here and chooses between the two again.
    std::vector<const IContent*> dropped;
    for (int count = _contentPackConfiguration.GetDropCount(_id, &_randomService); count > 0; --count) {
        Rarity rarity = _contentPackConfiguration.GetDropRarity(_id, &_randomService);
        std::vector<const ContentDropData*> candidates;
        for (const ContentDropData& drop : _contentPackConfiguration.GetContentDrop(_id, rarity)) {
            bool isDropped = std::any_of(dropped.begin(), dropped.end(),
                                         [&](const IContent* known) { return known->IsMatch(*drop.Content); });
            if (!isDropped) candidates.push_back(&drop);
        }
        if (candidates.empty()) {  // fewer kinds than draws: repeat one rather than give nothing
            for (const ContentDropData& drop : _contentPackConfiguration.GetContentDrop(_id, rarity)) {
                candidates.push_back(&drop);
            }
        }
        // Two dereferences: the first reaches the chosen element of candidates, the second the
        // drop it points to. The reference therefore leads into the configuration and not into the
        // local vector.
        const ContentDropData& picked = **EnumerableExtensions::SelectWeightedRandom(
            candidates, [](const ContentDropData* drop) { return drop->Weight; }, &_randomService);
        items.emplace_back(picked.Content->Clone(), rarity, true);
        dropped.push_back(picked.Content.get());
    }
    return items;
}

}  // namespace game
