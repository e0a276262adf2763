#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractChallengeStage.h"
#include "game/activities/missions/stages/parts/CheckpointStorageController.h"
#include "game/activities/scores/ScoreBoard.h"
#include "game/common/effects/EffectSelector.h"
#include "game/metagame/core/Contents.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/world/points/PointsOfInterest.h"

namespace game {

class Checkpoint;
class IArenaController;
class IArenaResource;
class IArenaResourceSpawner;
class ILeaderboardViewService;
class INicknameObjectConfigurations;
class INicknameObjectFactory;
class INicknameObjectStorage;
class IUnitFactory;
class IWeaponInventoryService;

struct CollectResourceArenaStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Арена - соревнование с ботами на сбор ресурсов"; }

    LocalizationId DescriptionLocalizationId;
    std::string soundtrack;
    std::vector<WeaponContent> GiveWeapons;
    WeaponId EquipWeapon;
    GameObjectAssetId resourceAssetId;
    Vector2 respawnResourceDelayRange{0};  // s, minimum and maximum
    int activeResourcesLimit = 0;
    GameObjectAssetId crownAssetId;  // above the leader
    float maxDuration = 0;           // s
    SceneId levelSceneId;
    std::vector<UnitBlueprintConfig> npcSet;  // the rivals, up to 14
    int playerCollectResourceMultiplier = 1;
    int collectResourceViewMultiplier = 30;  // multiplies the points shown
    MissionPointId returnPlayerPosition;
    const PassiveSkillModel* invulnerabilityPassiveSkill = nullptr;  // the player's, during the contest
    AnimatorTriggerInfo flexAnimation;                               // for a winner
    AnimatorTriggerInfo cryAnimation;                                // for a loser
    EffectSelector collectEffect;
    int countdownDuration = 3;  // s

    DESCRIBED(CollectResourceArenaStageConfig)
};

/// A contest against rivals: whoever has collected most when time is up wins. Dying costs everything collected.
class CollectResourceArenaStage final : public AbstractChallengeStage<CollectResourceArenaStageConfig>,
                                        public IChangeStageStateProvider {
public:
    CollectResourceArenaStage(const CollectResourceArenaStageConfig& config,
                              const BaseMissionStageServicesContainer& services,
                              IWeaponInventoryService* weaponInventoryService, IUnitFactory* unitFactory,
                              INicknameObjectFactory* nicknameObjectFactory,
                              INicknameObjectStorage* nicknameObjectStorage,
                              INicknameObjectConfigurations* nicknameObjectConfigurations,
                              ILeaderboardViewService* leaderboardViewService);
    Event<>& OnStageStateChanged() override { return _onStageStateChanged; }
    bool IsFailed() const override { return _isFailed; }
    std::vector<FailMissionStageReason> FailReasons() const override;

protected:
    bool IsStageComplete() const override { return _isStageComplete; }
    void AddDefaultFailConfigs(FailConfigs&) override {}  // death doesn't end the stage
    void AddFailConfigs(FailConfigs& configs) override;
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
    void AddPostPrepareRevertableActions(RevertableActions& actions) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    struct Competitor {
        Ref<IUnit> Unit;
        CompetitorId Id;
    };

    std::string ProgressText(float progress) const;
    Task<> LoadArena();
    void MakeResources();
    void SpawnBots();
    void SpawnBot(const UnitBlueprintConfig& config, const Transform& place, const std::string& name);
    void SetActiveNpc(bool isActive);
    void PlacePlayer();
    Routine Contest();
    void PointToNearestResource();
    void EndContest();
    Routine Celebrate(bool isWon);
    const CompetitorId* IdOf(const IUnit* unit) const;  // nullptr: the unit isn't taking part
    void LoseAll(const IUnit* unit);
    void ResourceCollected(IUnit* unit, IArenaResource* resource);
    void WinnerChanged(IUnit* winner);
    void BotDead(IUnit* unit);
    void PlayerDead(IUnit* unit);
    Routine RespawnPlayer();
    void UnitFell(Checkpoint* checkpoint, IUnit* unit);
    void RespawnBot(IUnit* unit) const;
    static void StayInContest(IUnit* unit);

    IWeaponInventoryService& _weaponInventoryService;
    IUnitFactory& _unitFactory;
    INicknameObjectFactory& _nicknameObjectFactory;
    INicknameObjectStorage& _nicknameObjectStorage;
    INicknameObjectConfigurations& _nicknameObjectConfigurations;
    ILeaderboardViewService& _leaderboardViewService;
    Routine _deathRoutine, _timerRoutine;
    BaseNpcBlueprint _npcBlueprint;
    std::vector<Competitor> _competitors;  // the player is the first one
    std::vector<std::shared_ptr<INicknameObject>> _npcNicknames;
    CheckpointStorageController _checkpointStorage;
    Ref<SceneObject> _crownObject;
    Ref<IArenaController> _arena;
    Subscriptions _falls, _botDeaths;
    Subscriptions _contest;  // during the contest
    std::shared_ptr<ProgressionObjective> _remainingTimeProgressionObjective;
    std::shared_ptr<IArenaResourceSpawner> _resourceSpawner;
    std::vector<SceneObject*> _resourcesToTake;
    std::unique_ptr<MissionPointOfInterest> _nearestResource;
    std::shared_ptr<ScoreBoard> _scoreBoard;
    bool _isStageComplete = false;
    bool _isFailed = false;
    Event<> _onStageStateChanged;
};

}  // namespace game
