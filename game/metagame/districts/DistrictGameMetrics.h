/*
 * Defines metrics that record something that happened in a district. The DistrictId is kept in the
 * shared base, and each type adds what else tells its events apart. Goals pick out the metrics
 * they count by these concrete types and then read the public fields.
 */
#pragma once
#include "game/metagame/core/MissionType.h"
#include "game/metagame/progress/IGameMetric.h"

namespace game {

struct CompleteMissionMetric final : IDistrictGameMetric {
    CompleteMissionMetric(game::MissionFamily missionFamily, game::MissionType missionType, bool hasRewardScreen,
                          game::DistrictId districtId)
        : IDistrictGameMetric(districtId),
          MissionFamily(missionFamily),
          MissionType(missionType),
          HasRewardScreen(hasRewardScreen) {}
    // Equality covers the district from the base as well as the fields declared here; a new field
    // must be added to the comparison.
    bool operator==(const CompleteMissionMetric& other) const {
        return MissionFamily == other.MissionFamily && MissionType == other.MissionType &&
               HasRewardScreen == other.HasRewardScreen && DistrictId == other.DistrictId;
    }
    std::string ToText() const override;

    // The fields are const, so a metric can be handed to several goals in turn without one
    // changing what the next sees.
    const game::MissionFamily MissionFamily;
    const game::MissionType MissionType;
    const bool HasRewardScreen;
};

// Has no data beyond the district, so the base constructor is enough.
struct KillEnemyMetric final : IDistrictGameMetric {
    using IDistrictGameMetric::IDistrictGameMetric;
    bool operator==(const KillEnemyMetric& other) const { return DistrictId == other.DistrictId; }
    std::string ToText() const override;
};

struct OpenLootBoxMetric final : IDistrictGameMetric {
    OpenLootBoxMetric(game::LootBoxType lootBoxType, game::DistrictId districtId)
        : IDistrictGameMetric(districtId), LootBoxType(lootBoxType) {}
    bool operator==(const OpenLootBoxMetric& other) const {
        return LootBoxType == other.LootBoxType && DistrictId == other.DistrictId;
    }
    std::string ToText() const override;

    const game::LootBoxType LootBoxType;
};

}  // namespace game
