#include "game/world/streaming/WorldController.h"

#include "engine/base/Errors.h"
#include "engine/loop/Waits.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/common/TaskExtensions.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/world/streaming/World.h"
#include "game/world/streaming/WorldConfig.h"

namespace game {

DESCRIBE(WorldController, _config, _chunks)

WorldController::WorldController() = default;
WorldController::~WorldController() = default;

void WorldController::Construct(IPlayerTransformFollower* anchor, IPerformanceService* performanceService,
                                IWorldStorage* worldStorage) {
    if (_config == nullptr) throw InvalidOperationError("The world controller has no configuration");
    _performanceService = performanceService;
    _anchor = anchor->FollowTransform();
    _world = MakeOwned<World>(_chunks, *_config);
    worldStorage->SetCurrent(_world.get());
}

void WorldController::OnEnabled() {
    _cancellation = CancellationSource();
    Run(_cancellation.Token()).Forget();
}

Task<> WorldController::Run(CancellationToken token) {
    co_await Until{[this] { return IsWorldExist(); }, token};
    if (!_isInitialized) {
        _isInitialized = true;
        co_await _world->Initialize();
    }
    co_await Until{[this] { return IsAnchorExist(); }, token};
    _world->SetObserver(_anchor.Get());
    _settingsUpdates =
        _performanceService->OnSettingsUpdated().Subscribe({this, &WorldController::UpdateQualitySettings});
    UpdateQualitySettings(_performanceService->CurrentPerformanceSettings());
    while (!token.IsCancelled()) {
        const bool isWell = co_await TaskExtensions::Round(_world->Update(), token, "WorldController");
        if (!isWell) co_await NextUpdate{token};
    }
}

void WorldController::UpdateQualitySettings(const PerformanceSettingsData& data) {
    _world->SetQuality({data.MaxPropsLodLevel});
}

}  // namespace game
