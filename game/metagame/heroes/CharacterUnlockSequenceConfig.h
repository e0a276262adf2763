#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

struct CharacterUnlockSequenceItemConfig {
    game::CharacterId CharacterId;
    int CampaignLevelRequired = 0;  // levels give its parts from this one on
    int CharacterPartsRequired = 0;
    int CharacterPartsLevelReward = 0;  // for each of these levels
    double BoostPercent = 0;

    DESCRIBED(CharacterUnlockSequenceItemConfig)
};
/// The order in which new heroes are unlocked.
struct CharacterUnlockSequenceConfig {
    std::string Id;
    std::vector<CharacterUnlockSequenceItemConfig> Sequence;

    DESCRIBED(CharacterUnlockSequenceConfig)
};
struct CharacterUnlockSequenceSetConfig {
    std::vector<CharacterUnlockSequenceConfig> Items;
    std::string DefaultSequenceId;

    DESCRIBED(CharacterUnlockSequenceSetConfig)
};

}  // namespace game
