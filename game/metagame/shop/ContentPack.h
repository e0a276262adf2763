#pragma once
#include <vector>

#include "game/common/Ids.h"
#include "game/metagame/core/ContentItem.h"

namespace game {

class IContentPackConfiguration;
class IRandomService;

/// One roll of an authored pack. It only chooses the contents; the caller grants them.
class ContentPack {
public:
    ContentPack(ContentPackId id, IContentPackConfiguration* contentPackConfiguration, IRandomService* randomService);

    ContentPackId Id() const { return _id; }
    std::vector<ContentItem> DropContent();  // no two match, unless the pack gives everything it has

private:
    ContentPackId _id;
    IContentPackConfiguration& _contentPackConfiguration;
    IRandomService& _randomService;
};

}  // namespace game
