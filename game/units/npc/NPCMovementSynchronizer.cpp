#include "engine/base/Geometry.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Clock.h"
#include "engine/navigation/CrowdAvoidance.h"
#include "game/common/Binding.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {
namespace {

/// Updates the crowd simulation, in which people make way for each other and for the player.
class NPCMovementSynchronizer final : public Implements<IInitializable, ITickable, IDisposable> {
public:
    NPCMovementSynchronizer(IPlayerProvider* playerProvider, IPerformanceService* performanceService)
        : _playerProvider(playerProvider), _performanceService(performanceService) {}

    void Initialize() override {
        CrowdAvoidance::SetActive(false);
        CrowdAvoidance::SetDefaults({});
        _playerId = CrowdAvoidance::AddAgent({0, 0});
        _settingsUpdates =
            _performanceService->OnSettingsUpdated().Subscribe({this, &NPCMovementSynchronizer::OnSettingsUpdated});
    }
    void Dispose() override { CrowdAvoidance::Clear(); }
    void Tick() override {
        if (!CrowdAvoidance::IsActive()) return;
        CrowdAvoidance::Step(Clock::Delta());
        const IUnit* player = _playerProvider->Player();
        if (player == nullptr) return;
        const Vector3 position = player->Body()->Position(), velocity = player->Body()->Velocity();
        CrowdAvoidance::SetPosition(_playerId, OnGround(position));
        CrowdAvoidance::SetVelocity(_playerId, OnGround(velocity));
    }

private:
    void OnSettingsUpdated(const PerformanceSettingsData& settings) {
        CrowdAvoidance::SetActive(settings.IsUnitObstacleAvoidanceActive);
    }

    IPlayerProvider* _playerProvider;
    IPerformanceService* _performanceService;
    int _playerId = 0;
    Subscription _settingsUpdates;
};

}  // namespace

BINDING(NPCMovementSynchronizer) { builder.BindInterfacesTo<NPCMovementSynchronizer>(); }

}  // namespace game
