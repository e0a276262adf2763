#pragma once
#include <memory>
#include <vector>

#include "game/activities/missions/stages/AbstractPathStage.h"

namespace game {

class StaticMessageObjective;

struct CompletePathStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Добраться до всех точек."; }

    std::vector<MissionObjectConfig> Path;  // the points in order, and their markers

    DESCRIBED(CompletePathStageConfig)
};

/// The player has to reach one point after another, on foot or any other way.
class CompletePathStage final : public AbstractPathStage<CompletePathStageConfig> {
public:
    CompletePathStage(const CompletePathStageConfig& config, const BaseMissionStageServicesContainer& services)
        : AbstractPathStage(config, services) {}

protected:
    bool IsStageComplete() const override { return _isPlayerCompletePath; }
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;

private:
    Routine Watch(Ref<IUnit> player);

    std::shared_ptr<StaticMessageObjective> _reachFinishObjective;
    bool _isPlayerCompletePath = false;
};

}  // namespace game
