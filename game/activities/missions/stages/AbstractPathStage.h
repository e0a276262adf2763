#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Owned.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/parts/StagePath.h"
#include "game/activities/objectives/MissionObjectives.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/ui/services/ProgressBarPopupConfigModifier.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/state/IUnitState.h"
#include "game/vehicles/IVehicle.h"

namespace game {

/// The base of stages with a path to follow.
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
    /// If there are no lines of text on the screen, a bar shows the current goal, and how many points have been
    /// reached.
    void ShowGoal(const LocalizationId& goal) {
        if (!this->HasProgressBar()) return;
        std::shared_ptr<ProgressionObjective>& bar = _bars[goal];
        if (bar == nullptr) {
            bar = MakeShared<ProgressionObjective>(
                ProgressionObjective::ProgressToText{
                    this, [this](float) { return Format("{0}/{1}", Reached(), this->Config.Path.size()); }},
                std::make_shared<ProgressBarPopupConfigModifier>(goal));
            this->RegisterObjective(bar);
        }
        for (const auto& [shown, other] : _bars.Items()) {
            if (shown != goal) other->SetIsVisible(false);
        }
        ShowProgress();
        bar->SetIsVisible(true);
    }
    /// Accepts one point at a time.
    bool IsPathComplete(const IUnit& player) {
        if (Path->IsComplete()) return true;
        const MissionObjectConfig& next = this->Config.Path[Path->VisitedPoints()];
        if (!(next.IsStop && IsDriving(player)) && Path->TryReach(player.Body()->Position())) {
            ShowProgress();
            const Vector3 above = player.Body()->Position() + Base::IndicatorOffset;
            if (!next.Effect.tag.empty()) EffectsInvoker::Request(EffectRequest(above, next.Effect.tag));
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

private:
    static bool IsDriving(const IUnit& player) {
        constexpr float Standing = 1;  // m/s
        const IVehicle* vehicle = player.State()->CurrentVehicle();
        return vehicle != nullptr && vehicle->Speed() > Standing;
    }
    int Reached() const { return Path ? Path->VisitedPoints() : 0; }
    void ShowProgress() {
        const float share = static_cast<float>(Reached()) / static_cast<float>(this->Config.Path.size());
        for (const auto& [goal, bar] : _bars.Items()) bar->SetProgress(share);
    }

    OrderedMap<LocalizationId, std::shared_ptr<ProgressionObjective>> _bars;
};

}  // namespace game
