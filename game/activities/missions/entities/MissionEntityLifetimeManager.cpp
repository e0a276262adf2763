#include "game/activities/missions/entities/MissionEntityLifetimeManager.h"

#include <algorithm>
#include <utility>

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"

namespace game {
namespace {

constexpr float s_destroyDelay = 5;  // s

}  // namespace

void MissionEntityStorage::Add(std::shared_ptr<IMissionEntity> entity) {
    if (TryGet(entity->Id()) != nullptr) {
        throw ArgumentError("A mission entity with id " + entity->Id().Text() + " is already there");
    }
    _entitySet.push_back(std::move(entity));
}
void MissionEntityStorage::Remove(const MissionEntityId& entityId) {
    std::erase_if(_entitySet, [&](const auto& entity) { return entity->Id() == entityId; });
}
IMissionEntity* MissionEntityStorage::TryGet(const MissionEntityId& id) const {
    auto found =
        std::find_if(_entitySet.begin(), _entitySet.end(), [&](const auto& entity) { return entity->Id() == id; });
    return found == _entitySet.end() ? nullptr : found->get();
}

MissionEntityLifetimeManager::MissionEntityLifetimeManager(IMissionEntityFactory* factory,
                                                           const MissionEntitySetConfig& config, int stagesInMission,
                                                           const IMissionPointProvider* pointsProvider)
    : _factory(AssertUtils::NotNull(factory, "factory")),
      _pointsProvider(AssertUtils::NotNull(pointsProvider, "pointsProvider")) {
    for (const MissionEntityGroupConfig& group : config.EntitySet) {
        _entities.push_back({MissionEntityLifetime(group.Lifetime, stagesInMission), group.Entities, {}});
    }
}

Task<> MissionEntityLifetimeManager::EnterStageAsync(int stageIndex, CancellationToken cancellationToken) {
    return Process(&MissionEntityLifetime::EnterStage, stageIndex, cancellationToken);
}
Task<> MissionEntityLifetimeManager::FailStageAsync(int stageIndex, CancellationToken cancellationToken) {
    return Process(&MissionEntityLifetime::FailStage, stageIndex, cancellationToken);
}
Task<> MissionEntityLifetimeManager::CompleteStageAsync(int stageIndex, CancellationToken cancellationToken) {
    return Process(&MissionEntityLifetime::CompleteStage, stageIndex, cancellationToken);
}
Task<> MissionEntityLifetimeManager::ForceClearAsync(CancellationToken cancellationToken) {
    for (int group = 0; group < static_cast<int>(_entities.size()); ++group) {
        co_await Destroy(group, 0, cancellationToken);
    }
}

Task<> MissionEntityLifetimeManager::Process(Rule rule, int stageIndex, CancellationToken cancellationToken) {
    for (int group = 0; group < static_cast<int>(_entities.size()); ++group) {
        switch ((_entities[group].Lifetime.*rule)(stageIndex)) {
            case MissionEntityLifetimeResponse::ShouldSpawn:
                co_await Spawn(group, cancellationToken);
                break;
            case MissionEntityLifetimeResponse::ShouldDestroy:
                co_await Destroy(group, 0, cancellationToken);
                break;
            case MissionEntityLifetimeResponse::ShouldDestroyWithDelay:
                co_await Destroy(group, s_destroyDelay, cancellationToken);
                break;
            case MissionEntityLifetimeResponse::ShouldLeaveBehind:
                LeaveBehind(group);
                break;
            case MissionEntityLifetimeResponse::DoNothing:
                break;
        }
    }
}

Task<> MissionEntityLifetimeManager::Spawn(int group, CancellationToken cancellationToken) {
    for (std::size_t i = 0; i < _entities[group].ConfigSet.size(); ++i) {
        const std::shared_ptr<IMissionEntityConfig> config = _entities[group].ConfigSet[i];
        config->InitializePosition(_pointsProvider);
        std::shared_ptr<IMissionEntity> entity = co_await _factory.SpawnAsync(*config, cancellationToken);
        _entities[group].EntitySet.push_back(entity);
        _storage.Add(std::move(entity));
    }
    _entities[group].Lifetime.SetSpawnState(true);
}

/// The group releases each entity before destroying it, so that nothing is destroyed twice even if something fails.
Task<> MissionEntityLifetimeManager::Destroy(int group, float delay, CancellationToken cancellationToken) {
    const std::vector<std::shared_ptr<IMissionEntity>> entities = std::exchange(_entities[group].EntitySet, {});
    _entities[group].Lifetime.SetSpawnState(false);
    for (std::size_t i = 0; i < entities.size(); ++i) {
        _storage.Remove(entities[i]->Id());
        co_await _factory.DestroyAsync(entities[i], cancellationToken, delay);
    }
}

void MissionEntityLifetimeManager::LeaveBehind(int group) {
    _entities[group].Lifetime.SetSpawnState(false);
    for (const std::shared_ptr<IMissionEntity>& entity : std::exchange(_entities[group].EntitySet, {})) {
        _storage.Remove(entity->Id());
        _factory.LeaveBehind(*entity);
    }
}

}  // namespace game
