#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "game/activities/missions/stages/AbstractAreaFightStage.h"
#include "game/units/factory/UnitBlueprintConfig.h"
#include "game/world/points/PointsOfInterest.h"

namespace game {

class IOutpostExpandedConfigurationSet;
class IOutpostsExploreService;

struct ClearOutpostStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override {
        return "Clear outpost (Использовать только для миссий обучающих прохождению форпостов)";
    }

    OutpostId outpostId;
    std::vector<OutpostId> exploredOutposts;  // revealed once this one is cleared
    LocalizationId GoalCounterLocalizationId;
    std::vector<NpcSpawnConfig> NpcConfigList;

    DESCRIBED(ClearOutpostStageConfig)
};

/// Introduces outposts. Later ones have missions of their own.
class ClearOutpostStage final : public AbstractAreaFightStage<ClearOutpostStageConfig> {
public:
    ClearOutpostStage(const ClearOutpostStageConfig& config, const BaseMissionStageServicesContainer& services,
                      IUnitFactory* unitFactory, IShelterProvider* shelterProvider,
                      IOutpostExpandedConfigurationSet* outpostExpandedConfigurationSet,
                      IOutpostsExploreService* outpostsService);

protected:
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    void ShowArea(bool isVisible) const;

    IOutpostExpandedConfigurationSet& _outpostExpandedConfigurationSet;
    IOutpostsExploreService& _outpostsService;
    std::unique_ptr<OutpostPointOfInterest> _outpostPoint;
};

}  // namespace game
