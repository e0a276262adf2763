#pragma once
#include <memory>
#include <vector>

#include "engine/container/Implements.h"
#include "game/activities/missions/IMissionEntity.h"
#include "game/activities/missions/entities/IMissionEntityLifetimeManager.h"
#include "game/activities/missions/entities/MissionEntityLifetime.h"

namespace game {

/// The mission's current entities, by their ids.
class MissionEntityStorage final : public Implements<IMissionEntityProvider> {
public:
    void Add(std::shared_ptr<IMissionEntity> entity);  // throws if the id is already in use
    void Remove(const MissionEntityId& entityId);
    IMissionEntity* TryGet(const MissionEntityId& id) const override;

private:
    std::vector<std::shared_ptr<IMissionEntity>> _entitySet;
};

class MissionEntityLifetimeManager final : public Implements<IMissionEntityLifetimeManager> {
public:
    MissionEntityLifetimeManager(IMissionEntityFactory* factory, const MissionEntitySetConfig& config,
                                 int stagesInMission, const IMissionPointProvider* pointsProvider);
    IMissionEntityProvider& Provider() override { return _storage; }
    Task<> EnterStageAsync(int stageIndex, CancellationToken cancellationToken) override;
    Task<> FailStageAsync(int stageIndex, CancellationToken cancellationToken) override;
    Task<> CompleteStageAsync(int stageIndex, CancellationToken cancellationToken) override;
    Task<> ForceClearAsync(CancellationToken cancellationToken) override;

private:
    struct Group {
        MissionEntityLifetime Lifetime;
        const std::vector<std::shared_ptr<IMissionEntityConfig>>& ConfigSet;
        std::vector<std::shared_ptr<IMissionEntity>> EntitySet;  // in the order they were spawned
    };
    using Rule = MissionEntityLifetimeResponse (MissionEntityLifetime::*)(int stageIndex) const;

    Task<> Process(Rule rule, int stageIndex, CancellationToken cancellationToken);
    Task<> Spawn(int group, CancellationToken cancellationToken);
    Task<> Destroy(int group, float delay, CancellationToken cancellationToken);
    void LeaveBehind(int group);

    MissionEntityStorage _storage;
    IMissionEntityFactory& _factory;
    const IMissionPointProvider& _pointsProvider;
    std::vector<Group> _entities;
};

}  // namespace game
