#pragma once
#include "game/activities/missions/stages/AbstractMissionStage.h"

namespace game {

class IPlayerTransformFollower;

struct TeleportPlayerStageConfig : AbstractMissionStageConfig {
    std::string StageName() const override { return "Телепортирование игрока в конкретную точку"; }

    MissionPointId TeleportPoint;
    bool CanTeleportVehicle = false;  // with him inside; false: he gets out

    DESCRIBED(TeleportPlayerStageConfig)
};

/// Takes the player somewhere else behind a black screen.
class TeleportPlayerStage final : public AbstractMissionStage<TeleportPlayerStageConfig> {
public:
    TeleportPlayerStage(const TeleportPlayerStageConfig& config, const BaseMissionStageServicesContainer& services,
                        IPlayerTransformFollower* playerTransformFollower)
        : AbstractMissionStage(config, services), _playerTransformFollower(*playerTransformFollower) {}

protected:
    bool IsStageComplete() const override { return _isStageComplete; }
    void AddFailConfigs(FailConfigs& configs) override;
    Task<> OnPrepareAsync(CancellationToken cancellationToken) override;
    void OnEnter() override;
    void OnExit(MissionStageProgressResponse) override {}
    Task<> OnDestroyAsync(MissionClearReason, CancellationToken) override { co_return; }

private:
    Task<> TeleportAsync();
    Task<> TeleportPlayer();
    Task<> TeleportVehicle();

    IPlayerTransformFollower& _playerTransformFollower;
    const MissionPointConfig* _point = nullptr;
    bool _isStageComplete = false;
    bool _isStuck = false;
};

}  // namespace game
