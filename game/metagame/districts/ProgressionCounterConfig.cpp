/*
 * Describes the kinds of progression counter and finds one in the set by id. The mission and loot
 * box kinds each add the value they filter by to the common fields.
 */
#include "game/metagame/districts/ProgressionCounterConfig.h"

#include "game/common/AssertUtils.h"
#include "game/metagame/configuration/ConfigurationLookup.h"

namespace game {

DESCRIBE(ProgressionCounterConfig, _id, _spriteAssetId, _localizedLabelKey, _maxValue, _isDeferredExperienceDisplay)
DESCRIBE_DERIVED(CompleteMissionProgressionCounterConfig, ProgressionCounterConfig, MissionFamily)
DESCRIBE_DERIVED(KillEnemyProgressionCounterConfig, ProgressionCounterConfig)
DESCRIBE_DERIVED(OpenLootBoxProgressionCounterConfig, ProgressionCounterConfig, LootBoxType)
DESCRIBE(ProgressionCounterSetConfig, Items)

const std::shared_ptr<IProgressionCounterConfig>& ProgressionCounterSetConfig::GetProgressionCounterConfig(
    ProgressionCounterId progressionCounterId) const {
    // The check also returns the id's text, which is used for the error message; the search itself
    // compares ids.
    std::string_view text = AssertUtils::NotEmpty(progressionCounterId, "progressionCounterId");
    // Items holds shared pointers to different kinds of counter, hence the arrow in the
    // comparison.
    return FindSingle(
        Items, [&](const auto& item) { return item->Id() == progressionCounterId; }, "Can't find {0} with id {1}",
        "ProgressionCounterConfig", text);
}

}  // namespace game
