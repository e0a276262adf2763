#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/babayka/ScaryRoomDirector.h"

namespace game {

class IPlayerTransformFollower;
class IWeaponInventoryService;
class ProgressionObjective;

struct BabaykaStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Убежать от Бабайки"; }

    Color GoalCounterIconColor;
    SceneId ScaryRoomSceneId;                   // loaded in addition to the city
    float CompleteAfterFinalColliderDelay = 0;  // s
    std::string MusicTheme;
    ScaryRoomScenarioConfig ScenarioConfig;
    ChangeFogRevertableActionConfig ChangeFogConfig;

    DESCRIBED(BabaykaStageConfig)
};

/// The hero has to escape from a scary room before the monster in it catches him.
class BabaykaStage final : public AbstractMissionStage<BabaykaStageConfig> {
public:
    BabaykaStage(const BabaykaStageConfig& config, const BaseMissionStageServicesContainer& services,
                 IPlayerTransformFollower* playerTransformFollower, IWeaponInventoryService* weaponInventoryService);

protected:
    bool IsStageComplete() const override { return _isStageComplete; }
    void AddDefaultFailConfigs(FailConfigs& configs) override;
    void AddPostPrepareRevertableActions(RevertableActions& actions) override;
    bool BeginsElsewhere() const override { return true; }
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    Task<> PlayScenario(CancellationToken token);
    Task<> UncoverOnceThere(CancellationToken token);
    void EndScenario();
    void UnloadRoom();
    void OnDeathFinished(IUnit* player);
    Routine DeathSequence();
    void WakePlayer();

    IPlayerTransformFollower& _playerTransformFollower;
    IWeaponInventoryService& _weaponInventoryService;
    std::shared_ptr<ProgressionObjective> _progressionObjective;
    Ref<ScaryRoomDirector> _scaryRoomDirector;
    std::optional<ChangeFogRevertableAction> _changeFogRevertableAction;
    std::optional<PlayMusicRevertableAction> _playMusicRevertableAction;
    CancellationSource _scenarioCancellationTokenSource;
    Routine _deathSequence;
    Subscription _deaths;  // the player's
    bool _isRoomLoaded = false;
    bool _isStageComplete = false;
    bool _isFailed = false;
};

}  // namespace game
