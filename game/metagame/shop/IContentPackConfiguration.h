#pragma once
#include <utility>
#include <vector>

#include "game/common/Ids.h"
#include "game/metagame/core/Rarity.h"

namespace game {

class IRandomService;
struct ContentDropData;

/// The tables that grants are drawn from.
class IContentPackConfiguration {
public:
    virtual ~IContentPackConfiguration() = default;
    virtual bool ShouldDropAll(ContentPackId contentPackId) const = 0;
    virtual int GetDropCount(ContentPackId contentPackId, IRandomService* randomService) const = 0;
    virtual Rarity GetDropRarity(ContentPackId contentPackId, IRandomService* randomService) const = 0;
    /// Everything, of all rarities.
    virtual std::vector<std::pair<const ContentDropData*, Rarity>> GetContentDrop(
        ContentPackId contentPackId) const = 0;
    virtual const std::vector<ContentDropData>& GetContentDrop(ContentPackId contentPackId, Rarity rarity) const = 0;
};

}  // namespace game
