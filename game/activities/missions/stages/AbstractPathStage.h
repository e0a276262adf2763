#pragma once
#include <optional>
#include <vector>

#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/StagePath.h"

namespace game {

/// What the stages have in common that lead along a path.
template <class TConfig> class AbstractPathStage : public AbstractMissionStage<TConfig> {
public:
    using AbstractMissionStage<TConfig>::AbstractMissionStage;

protected:
    using Base = AbstractMissionStage<TConfig>;

    void PreparePath() {
        std::vector<Ref<SceneObject>> objects;
        for (const MissionObjectConfig& point : this->Config.Path) {
            objects.emplace_back(this->SpawnObject(point.AssetId, point.PointId, false, false));
        }
        Path.emplace(std::move(objects), Base::IndicatorOffset);
    }
    /// Takes one point at a time.
    bool IsPathComplete(Vector3 playerPosition) {
        if (Path->TryReach(playerPosition)) {
            this->FireSubStageCompleteAnalytic(Path->VisitedPoints(), SubStageUtility::ReachPoint, {});
        }
        return Path->IsComplete();
    }
    virtual void ClearAssets() {
        StageLoop.Stop();
        if (!Path) return;
        this->PointsOfInterestStorage->Remove(Path->PointOfInterest());
        Path->Clear(*this->GameObjectFactory);
        Path.reset();
    }

    void OnExit(MissionStageProgressResponse /*response*/) override { ClearAssets(); }
    Task<> OnDestroyAsync(MissionClearReason /*clearReason*/, CancellationToken /*cancellationToken*/) override {
        ClearAssets();
        co_return;
    }

    std::optional<StagePath> Path;
    Routine StageLoop;
};

}  // namespace game
