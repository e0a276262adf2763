/*
 * Declares the pack lookups that ContentPack rolls with, read from the game config.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/configuration/ConfigurationReader.h"
#include "game/metagame/shop/IContentPackConfiguration.h"

namespace game {

// ConfigurationReader is a private base: the methods here can use Config(), but users of the class
// can't.
class ContentPackConfiguration final : public Implements<IContentPackConfiguration>, ConfigurationReader {
public:
    explicit ContentPackConfiguration(IGameConfigProvider* gameConfigProvider)
        : ConfigurationReader(gameConfigProvider) {}

    bool ShouldDropAll(ContentPackId contentPackId) const override;
    int GetDropCount(ContentPackId contentPackId, IRandomService* randomService) const override;
    Rarity GetDropRarity(ContentPackId contentPackId, IRandomService* randomService) const override;
    std::vector<std::pair<const ContentDropData*, Rarity>> GetContentDrop(ContentPackId contentPackId) const override;
    // Returns the config's own list without copying; ContentPack keeps addresses of its elements
    // between draws.
    const std::vector<ContentDropData>& GetContentDrop(ContentPackId contentPackId, Rarity rarity) const override;
};

}  // namespace game
