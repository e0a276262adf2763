#include "game/activities/missions/stages/RoosterFightStage.h"

#include <utility>

#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "game/activities/roosters/IRoosterFightService.h"
#include "game/activities/roosters/RoosterDeathFailStageListener.h"
#include "game/activities/roosters/RoosterObject.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/movement/states/IMovementStateMachine.h"
#include "game/vehicles/boarding/UnitVehicleUtility.h"

namespace game {

DESCRIBE(RoosterPreset, StartPoint, RoosterId)
DESCRIBE_DERIVED(RoosterFightStageConfig, AbstractMissionStageConfig, CameraPoint, ArenaPoint, ArenaRadius,
                 ArenaPrefabId, PlayerRoosterPreset, EnemyRoosterPreset)

static const MissionStages::Kind<RoosterFightStageConfig, RoosterFightStage> s_kind;

void RoosterFightStage::AddFailConfigs(FailConfigs& configs) {
    configs.push_back(std::make_unique<RoosterDeathFailStageListenerConfig>(
        Delegate<void()>{this, [this] { CoverScreenAsync().Forget(); }}));
}

void RoosterFightStage::AddPostPrepareRevertableActions(RevertableActions& actions) {
    actions.push_back(std::make_unique<EquipPlayerTemporaryInventoryRevertableAction>(
        Player(), &_weaponInventoryService, std::vector<WeaponContent>{}, WeaponId()));
}

Task<> RoosterFightStage::OnPrepareAsync(CancellationToken cancellationToken) {
    FreezePlayer();
    RoosterObject* playerRooster = CreateRooster(Config.PlayerRoosterPreset, true);
    RoosterObject* enemyRooster = CreateRooster(Config.EnemyRoosterPreset, false);
    _enemyRooster = enemyRooster;
    _enemyDeath = _enemyRooster->OnDead().Subscribe({this, &RoosterFightStage::RoosterDead});
    const MissionPointConfig& arena = PositionsProvider->Get(Config.ArenaPoint);
    _roosterFightService.CreateArena(Config.ArenaPrefabId, arena.Position(), arena.Rotation());
    _roosterFightService.StartFight();
    const MissionPointConfig& camera = PositionsProvider->Get(Config.CameraPoint);
    _roosterFightService.SetupCamera(camera.Position(), camera.Rotation());
    UncoverScreen();
    co_await Seconds{1.5f, cancellationToken};
    playerRooster->PlayTauntAnimation();
    co_await Seconds{0.5f, cancellationToken};
    enemyRooster->PlayTauntAnimation();
}

void RoosterFightStage::FreezePlayer() {
    _isPlayerFrozen = true;
    UnitVehicleUtility::TryLeaveVehicle(Player());
    Player()->SetIsActive(false);
    Player()->Movement()->StateMachine()->OnUpdate(Clock::Delta());
    const Transform& body = *Player()->Body()->Transform();
    UnitUtils::TeleportTo(Player(), body.Position(), body.Rotation());
    SetActiveInput(false);
}

RoosterObject* RoosterFightStage::CreateRooster(const RoosterPreset& preset, bool isPlayer) {
    const MissionPointConfig& start = PositionsProvider->Get(preset.StartPoint);
    return _roosterFightService.CreateRooster(preset.RoosterId, start.Position(), start.Rotation(),
                                              PositionsProvider->Get(Config.ArenaPoint).Position(), Config.ArenaRadius,
                                              isPlayer);
}

void RoosterFightStage::RoosterDead(RoosterObject* /*rooster*/) { Complete().Forget(); }

Task<> RoosterFightStage::Complete() {
    co_await WatchWinner(true);
    co_await CoverScreenAsync();
    _isEnemyDead = true;
}

void RoosterFightStage::OnExit(MissionStageProgressResponse /*response*/) {
    if (Config.PlayerRespawnPoint.Value()) {
        UnitUtils::RespawnOnCheckpoint(Player(), PositionsProvider->Get(Config.PlayerRespawnPoint));
    }
    ReleasePlayer();
    _enemyDeath.End();
    _roosterFightService.ClearChallenge();
}

void RoosterFightStage::ReleasePlayer() {
    if (!std::exchange(_isPlayerFrozen, false) || Player() == nullptr) return;
    Player()->SetIsActive(true);
}

Task<> RoosterFightStage::OnDestroyAsync(MissionClearReason /*clearReason*/, CancellationToken /*cancellationToken*/) {
    ReleasePlayer();  // in case he left before the fight started
    _roosterFightService.DestroyChallenge();
    co_return;
}

}  // namespace game
