#pragma once
#include <string>

#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// A chain of side missions as offered to the player.
struct ProposedSideMissionChainInfo {
    SideMissionChainId ChainId;
    LocalizationId ChainLocalizedName;
    LocalizationId ChainLocalizedDescription;
    int MissionIndex = 0;
    int MissionCount = 0;
    SpriteAssetId ChainSprite;
    SpriteAssetId ChainTypeSprite;
    bool Continue = false;
    bool Replay = false;

    bool operator==(const ProposedSideMissionChainInfo&) const = default;
};

struct ProposedSideMissionInfo {
    std::string Id;
    int ChainNumber = 0;
};

}  // namespace game
