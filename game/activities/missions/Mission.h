#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/IMission.h"
#include "game/activities/missions/MissionActionStorage.h"
#include "game/activities/missions/configurations/MissionPointProvider.h"
#include "game/activities/missions/entities/IMissionEntityLifetimeManager.h"
#include "game/activities/missions/stages/IMissionStage.h"

namespace game {

class IMissionStageFactory;

class MissionStateInfo final : public IMissionStateInfo {
public:
    explicit MissionStateInfo(std::string id) : _id(std::move(id)) {}
    const std::string& Id() const override { return _id; }

private:
    std::string _id;
};

/// A mission's parts besides its stages.
struct MissionParts {
    std::shared_ptr<MissionPointProvider> PointProvider;
    std::shared_ptr<IMissionEntityLifetimeManager> EntityLifetimeManager;
    std::shared_ptr<MissionActionStorage> ActionStorage;
};

/// One run of a mission, stage by stage. Restarting creates a new one.
class Mission final : public Implements<IMission> {
public:
    Mission(GameplayActivityType activityType, const MissionConfig& config, IMissionStageFactory* stageFactory,
            MissionParts parts);
    ~Mission() override;

    Event<>& OnStageStart() override { return _onStageStart; }
    Event<>& OnStageComplete() override { return _onStageComplete; }
    Event<const SubStageAnalyticData&>& OnSubStageComplete() override { return _onSubStageComplete; }
    Event<const std::any&>& OnStageMetaDataEvent() override { return _onStageMetaDataEvent; }
    const IMissionStateInfo& StateInfo() const override { return _stateInfo; }

    /// If it fails or is cancelled, everything is cleared again.
    Task<> PrepareAsync(int startStageIndex, CancellationToken token) override;
    Task<MissionResponse> StartAsync(CancellationToken token) override;
    Task<> ClearAndDestroyAsync(bool forceClearEntities, MissionClearReason clearReason,
                                CancellationToken token) override;
    std::optional<EventData> GetExtraFailInfo(int stageIndex) const override;
    std::optional<EventData> GetExtraCompleteInfo(int stageIndex) const override;

private:
    Task<> Prepare(int startStageIndex, CancellationToken token);
    Task<> PrepareCurrentStage(CancellationToken token);
    Task<> Clear(bool forceClearEntities, MissionClearReason clearReason, CancellationToken token);
    Task<> InvokeAction(MissionActionId id);
    Task<MissionResponse> Fail(CancellationToken token);
    void TellSubStageComplete(const SubStageAnalyticData& data) { _onSubStageComplete(data); }
    void TellMetaData(const std::any& data) { _onStageMetaDataEvent(data); }
    int StagesAmount() const;
    std::shared_ptr<IMissionStage> CurrentStage() const { return _stages[_currentStageIndex - _startStageIndex]; }
    const IMissionStage& StageOfNumber(int number) const;  // from 1, counting all of the mission's stages

    MissionStateInfo _stateInfo;
    IMissionStageFactory& _stageFactory;
    MissionParts _parts;
    const MissionConfig& _config;
    std::vector<std::shared_ptr<IMissionStage>> _stages;  // from the start index onwards
    GameplayActivityType _activityType;
    int _startStageIndex = 0;
    int _currentStageIndex = 0;  // among all stages
    Event<> _onStageStart, _onStageComplete;
    Event<const SubStageAnalyticData&> _onSubStageComplete;
    Event<const std::any&> _onStageMetaDataEvent;
    Subscriptions _stageListeners;
};

}  // namespace game
