#pragma once
#include <vector>

#include "game/common/Ids.h"
#include "game/metagame/configuration/data/ListScriptableObject.h"
#include "game/metagame/core/ContentItem.h"

namespace game {

struct ContentPackDropCountConfig {
    int Count = 0;
    int Weight = 0;

    DESCRIBED(ContentPackDropCountConfig)
};
struct ContentPackDropRarityConfig {
    game::Rarity Rarity = game::Rarity::None;
    int Weight = 0;

    DESCRIBED(ContentPackDropRarityConfig)
};
struct ContentPackDropConfig {
    game::Rarity Rarity = game::Rarity::None;
    std::vector<ContentDropData> ContentDrop;

    DESCRIBED(ContentPackDropConfig)
};

/// The contents of a grant: everything in it, or a number of draws, each for a rarity and then for one of its contents.
struct ContentPackConfig {
    const ContentPackDropConfig& GetContentPackDropConfig(Rarity rarity) const;

    ContentPackId Id;
    bool DropAll = false;
    std::vector<ContentPackDropCountConfig> DropCountSet;
    std::vector<ContentPackDropRarityConfig> DropRaritySet;
    std::vector<ContentPackDropConfig> DropSet;

    DESCRIBED(ContentPackConfig)
};
struct ContentPackSetConfig : ListScriptableObject<ContentPackConfig> {
    DESCRIBED(ContentPackSetConfig)
};

struct ChestConfig {
    ChestId Id;
    game::ContentPackId ContentPackId;

    DESCRIBED(ChestConfig)
};
struct ChestSetConfig : ListScriptableObject<ChestConfig> {
    DESCRIBED(ChestSetConfig)
};

}  // namespace game
