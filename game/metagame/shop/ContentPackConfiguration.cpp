/*
 * Answers questions about packs from the game config and makes the weighted draws for count and
 * rarity. It keeps no state of its own: each call looks the pack up again by id, and randomness
 * comes from the service passed in. The two GetContentDrop overloads hand out pointers or
 * references into the config, so their results are usable only while that config data stays in
 * place.
 */
#include "game/metagame/shop/ContentPackConfiguration.h"

#include "game/common/Binding.h"
#include "game/common/EnumerableExtensions.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/shop/ContentPackConfig.h"

namespace game {

BINDING(ContentPackConfiguration) { builder.BindInterfacesTo<ContentPackConfiguration>(); }

bool ContentPackConfiguration::ShouldDropAll(ContentPackId contentPackId) const {
    return Config().GetContentPackConfig(contentPackId).DropAll;
}
int ContentPackConfiguration::GetDropCount(ContentPackId contentPackId, IRandomService* randomService) const {
    AssertUtils::NotEmpty(contentPackId, "contentPackId");
    AssertUtils::NotNull(randomService, "randomService");
    // Weights are relative and needn't add up to 100: with Count 1 at weight 3 and Count 2 at
    // weight 1, one item is drawn three times out of four.
    return EnumerableExtensions::SelectWeightedRandom(
               Config().GetContentPackConfig(contentPackId).DropCountSet,
               [](const auto& entry) { return entry.Weight; }, randomService)
        ->Count;
}
Rarity ContentPackConfiguration::GetDropRarity(ContentPackId contentPackId, IRandomService* randomService) const {
    AssertUtils::NotEmpty(contentPackId, "contentPackId");
    AssertUtils::NotNull(randomService, "randomService");
    return EnumerableExtensions::SelectWeightedRandom(
               Config().GetContentPackConfig(contentPackId).DropRaritySet,
               [](const auto& entry) { return entry.Weight; }, randomService)
        ->Rarity;
}
std::vector<std::pair<const ContentDropData*, Rarity>> ContentPackConfiguration::GetContentDrop(
    ContentPackId contentPackId) const {
    std::vector<std::pair<const ContentDropData*, Rarity>> all;
    // Both loops bind by reference because the address of each drop is kept; a copy here would
    // leave dangling pointers in the result. The rarity is stored beside the drop since it belongs
    // to the table: a Rare table of two and an Epic table of one give three pairs.
    for (const ContentPackDropConfig& table : Config().GetContentPackConfig(contentPackId).DropSet) {
        for (const ContentDropData& drop : table.ContentDrop) all.emplace_back(&drop, table.Rarity);
    }
    return all;
}
const std::vector<ContentDropData>& ContentPackConfiguration::GetContentDrop(ContentPackId contentPackId,
                                                                             Rarity rarity) const {
    return Config().GetContentPackConfig(contentPackId).GetContentPackDropConfig(rarity).ContentDrop;
}

}  // namespace game
