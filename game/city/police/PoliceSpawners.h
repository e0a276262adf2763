#pragma once
#include <memory>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/city/police/PoliceSystemConfig.h"

namespace game {

/// What a wave still lacks.
class IPoliceWaveStorage {
public:
    virtual ~IPoliceWaveStorage() = default;
    virtual const IPoliceWaveComposition& DiffComposition() const = 0;  // only what is missing is in it
    virtual void SetWaveTargetComposition(const IPoliceWaveComposition& composition) = 0;
};

/// Officers on foot whom the last hunt has left in the streets. Those for whom the next one has a place take part in it
/// again; all others stay out of it, and go as soon as nobody sees them.
class IPoliceReserve {
public:
    virtual ~IPoliceReserve() = default;
    virtual void CallIn() = 0;  // the nearest, as many as the wave lacks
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
struct PoliceCarSpawnerConfig final : AbstractPoliceSpawnerConfig {
    int carSpawnLimit = 1;                      // cars in one turn
    Vector2 passengersPerCarPerCarLimit{1, 2};  // officers in each, at least and at most
    float carAggressiveness = 0;                // 0 to 1
    float carRespawnTime = 0;                   // seconds after one was lost, or left by its officers

    DESCRIBED(PoliceCarSpawnerConfig)
};
struct PoliceBlockPostSpawnerConfig final : AbstractPoliceSpawnerConfig {
    int unitsLimit = 0;  // officers at one road block
    int carsLimit = 0;
    float respawnTime = 0;  // seconds from one to the next

    DESCRIBED(PoliceBlockPostSpawnerConfig)
};
struct PoliceHelicopterSpawnerConfig final : AbstractPoliceSpawnerConfig {
    int helicoptersLimit = 1;            // in one turn
    int unitsLimit = 0;                  // officers that come down from one
    float helicopterUnitsDropDelay = 5;  // seconds from letting the ropes down to the first officer
    float helicopterRespawnTime = 20;    // seconds after one has left

    DESCRIBED(PoliceHelicopterSpawnerConfig)
};

}  // namespace game
