#pragma once
#include <vector>

#include "engine/base/Owned.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/loop/Cancellation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/world/streaming/IWorld.h"

namespace game {

class IPerformanceService;
class IPlayerTransformFollower;
class World;
struct PerformanceSettingsData;
struct WorldConfig;

/// Belongs to a city's scene, and updates its chunks as the player moves.
class WorldController : public Component {
public:
    WorldController();
    ~WorldController() override;
    void Construct(IPlayerTransformFollower* anchor, IPerformanceService* performanceService,
                   IWorldStorage* worldStorage);
    void UpdateQualitySettings(const PerformanceSettingsData& data);
    bool IsWorldExist() const { return _world != nullptr; }
    bool IsAnchorExist() const { return static_cast<bool>(_anchor); }

protected:
    void OnEnabled() override;
    void OnDisabled() override { _cancellation.Cancel(); }

private:
    Task<> Run(CancellationToken token);

    const WorldConfig* _config = nullptr;
    std::vector<Ref<IWorldChunk>> _chunks;  // all chunks of the scene
    Owned<World> _world;
    CancellationSource _cancellation;
    Ref<Transform> _anchor;
    IPerformanceService* _performanceService = nullptr;
    Subscription _settingsUpdates;
    bool _isInitialized = false;

    DESCRIBED(WorldController)
};

}  // namespace game
