/*
 * Lists the fields of the pack and chest configs for DESCRIBE and finds a pack's drop table by
 * rarity.
 */
#include "game/metagame/shop/ContentPackConfig.h"

#include "game/metagame/configuration/ConfigurationLookup.h"

namespace game {

DESCRIBE(ContentPackDropCountConfig, Count, Weight)
DESCRIBE(ContentPackDropRarityConfig, Rarity, Weight)
DESCRIBE(ContentPackDropConfig, Rarity, ContentDrop)
DESCRIBE(ContentPackConfig, Id, DropAll, DropCountSet, DropRaritySet, DropSet)
DESCRIBE(ContentPackSetConfig, Items)
DESCRIBE(ChestConfig, Id, ContentPackId)
DESCRIBE(ChestSetConfig, Items)

const ContentPackDropConfig& ContentPackConfig::GetContentPackDropConfig(Rarity rarity) const {
    // GetDropRarity draws from DropRaritySet, while this searches DropSet, so a rarity that can be
    // drawn in a pack needs a table here too.
    return FindSingle(
        DropSet, [&](const auto& entry) { return entry.Rarity == rarity; }, "Can't find {0} with rarity {1}",
        "ContentPackDropConfig", NameOf(rarity));
}

}  // namespace game
