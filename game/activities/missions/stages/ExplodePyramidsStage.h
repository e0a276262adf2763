#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/loop/Routine.h"
#include "game/activities/missions/stages/AbstractChallengeStage.h"
#include "game/metagame/core/Contents.h"

namespace game {

class IChallengePointOfInterest;
class IWeaponInventoryService;

struct ExplodePyramidsStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return Format("Взорвать пирамиды из объектов за {0} секунд", Duration); }

    LocalizationId DescriptionLocalizationId;
    MissionPointId PlayerStartPoint;
    GameObjectAssetId CutsceneObjectID;
    int CountDownDuration = 0;  // s
    int Duration = 0;           // s
    std::vector<MissionPointIdWithGameObjectAssetId> Pyramids;
    std::vector<WeaponContent> GiveWeapons;
    WeaponId EquipWeapon;
    float PostCompletionDelay = 0;  // s after the last pyramid
    MissionPointId CarParkingPoint;

    DESCRIBED(ExplodePyramidsStageConfig)
};

/// Piles of things or people that must be blown up before time is up.
class ExplodePyramidsStage final : public AbstractChallengeStage<ExplodePyramidsStageConfig> {
public:
    ExplodePyramidsStage(const ExplodePyramidsStageConfig& config, const BaseMissionStageServicesContainer& services,
                         IWeaponInventoryService* weaponInventoryService);
    float RemainingTime() const;  // s

protected:
    bool IsStageComplete() const override { return _isStageComplete; }
    void AddFailConfigs(FailConfigs& configs) override;
    void AddBeforePrepareRevertableActions(RevertableActions& actions) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse response) override;
    Task<> OnDestroyAsync(MissionClearReason clearReason, CancellationToken cancellationToken) override;

private:
    struct Pyramid {
        std::vector<Ref<IChallengePointOfInterest>> PointOfInterests;
        bool IsDestroyed() const;  // all parts of it
    };

    std::string ProgressText(float progress) const;
    void SpawnPyramids();
    Routine TimerLoop();
    Routine DestroyLoop();
    void StopLoops();

    IWeaponInventoryService& _weaponInventoryService;
    Routine _timerLoop, _destroyLoop;
    std::shared_ptr<ProgressionObjective> _progressionObjective;
    float _stageCompletionTime = 0;  // game time
    bool _isStageCompleting = false;
    bool _isStageComplete = false;
    std::vector<Ref<SceneObject>> _spawnedGameObjects;
    std::vector<Pyramid> _alivePyramids;
};

}  // namespace game
