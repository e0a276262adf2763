#pragma once
#include <memory>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/Features/Police/PoliceSystemConfig.h"

namespace game {

/// What a wave still lacks.
class IPoliceWaveStorage {
public:
    virtual ~IPoliceWaveStorage() = default;
    virtual const IPoliceWaveComposition& DiffComposition() const = 0;  // only what is missing is in it
    virtual void SetWaveTargetComposition(const IPoliceWaveComposition& composition) = 0;
};

/// Brings one kind of police: on foot, in cars …
class IPoliceSpawner {
public:
    virtual ~IPoliceSpawner() = default;
    virtual int PriorityWeight() const = 0;
    virtual bool TryUpdateConfig(const std::shared_ptr<IPoliceSpawnerConfig>& config) = 0;  // false: of another kind
    virtual Task<bool> TrySpawnAsync(CancellationToken cancellationToken) = 0;              // false: not its turn
    virtual Task<> DisableAsync() = 0;
};
class IPoliceSpawnerFactory {
public:
    virtual ~IPoliceSpawnerFactory() = default;
    virtual std::shared_ptr<IPoliceSpawner> Create(const std::shared_ptr<IPoliceSpawnerConfig>& config) = 0;
};

struct PoliceUnitSpawnerConfig final : AbstractPoliceSpawnerConfig {
    int npcSpawnLimit = 1;  // officers in one turn

    DESCRIBED(PoliceUnitSpawnerConfig)
};

}  // namespace game
