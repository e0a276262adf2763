#pragma once
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/progress/MissionResponse.h"

namespace game {
using namespace engine;

class IMissionPointProvider;
class IUnit;
struct AbstractMissionStageConfig;
struct StageWaveSetConfig;

enum class WaveEntityType { Npc, Car };
DESCRIBE_ENUM(WaveEntityType, Npc, Car)
enum class WaveEntityEventType { Spawn, Destroy, DetectPlayer };
DESCRIBE_ENUM(WaveEntityEventType, Spawn, Destroy, DetectPlayer)
struct WaveEntityEvent {
    WaveEntityEventType EventType = WaveEntityEventType::Spawn;
    WaveEntityType EntityType = WaveEntityType::Npc;
    int Amount = 0;
};

/// The configuration of one enemy, or of one car with enemies.
class IWaveEntityConfig {
public:
    virtual ~IWaveEntityConfig() = default;
};
class IWaveConfiguration {
public:
    virtual ~IWaveConfiguration() = default;
    virtual const std::vector<std::shared_ptr<const IWaveEntityConfig>>& EntitySet() const = 0;  // in spawn order
};
class IWaveSetConfiguration {
public:
    virtual ~IWaveSetConfiguration() = default;
    virtual std::shared_ptr<const IWaveConfiguration> GetWaveConfig(int index) const = 0;  // repeats without end
};
/// The configuration of a stage that has waves.
class IWaveStageConfig {
public:
    virtual ~IWaveStageConfig() = default;
    virtual const StageWaveSetConfig& WaveSet() const = 0;
    virtual bool IsFirstWaveRepeated() const = 0;  // when all waves start again
};
class IWaveConfigurationConverter {
public:
    virtual ~IWaveConfigurationConverter() = default;
    virtual std::shared_ptr<const IWaveSetConfiguration> FromMissionStage(const AbstractMissionStageConfig& stageConfig,
                                                                          IMissionPointProvider* pointProvider) = 0;
};

class IWaveEntity {
public:
    virtual ~IWaveEntity() = default;
    virtual Event<const WaveEntityEvent&>& OnHandleEvent() = 0;
    virtual void AddLivingTo(std::vector<IUnit*>& enemies) const = 0;
    virtual void Start() = 0;  // it appears in the world
    virtual Task<> StopAsync(MissionClearReason reason) = 0;
};
class IWaveEntityFactory {
public:
    virtual ~IWaveEntityFactory() = default;
    virtual std::shared_ptr<IWaveEntity> Spawn(std::shared_ptr<const IWaveEntityConfig> config) = 0;  // not started yet
};

class IWaveController {
public:
    virtual ~IWaveController() = default;
    virtual Event<const WaveEntityEvent&>& OnHandleEvent() = 0;
    virtual void AddLivingTo(std::vector<IUnit*>& enemies) const = 0;
    virtual Task<> SpawnWaveAsync(CancellationToken cancellationToken) = 0;
    virtual Task<> ClearAsync(MissionClearReason reason) = 0;
};
class IWaveControllerFactory {
public:
    virtual ~IWaveControllerFactory() = default;
    virtual std::shared_ptr<IWaveController> Create(std::shared_ptr<const IWaveConfiguration> configuration) = 0;
};

class IWaveObserver {
public:
    virtual ~IWaveObserver() = default;
    virtual void OnHandleEntityEvent(const WaveEntityEvent& entityEvent) = 0;
    virtual void OnWaveStarted(int waveNumber) = 0;  // from 1; the whole wave has appeared
    virtual void OnCleared() = 0;
};
class IWaveSetStateProvider {
public:
    virtual ~IWaveSetStateProvider() = default;
    virtual int CurrentWave() const = 0;  // 0 if there is none
    virtual int ActiveEntities(WaveEntityType type) const = 0;
    virtual int SpawnedEntities(WaveEntityType type) const = 0;
    virtual int DestroyedEntities(WaveEntityType type) const = 0;
};
/// Decides when the next wave is allowed.
class IWaveSpawnValidator {
public:
    virtual ~IWaveSpawnValidator() = default;
    virtual bool IsSpawnAllowed() const = 0;
    virtual Task<> WaitUntilSpawnAllowedAsync(CancellationToken cancellationToken) = 0;
};

/// All waves of a stage.
class IWaveSetController {
public:
    virtual ~IWaveSetController() = default;
    virtual const IWaveSetStateProvider& StateProvider() const = 0;
    virtual std::vector<IUnit*> LivingEnemies() const = 0;
    virtual Task<> SpawnWavesAsync(std::shared_ptr<IWaveSpawnValidator> validator,
                                   CancellationToken cancellationToken) = 0;  // runs until it is cancelled
    virtual Task<> ClearAsync(MissionClearReason reason) = 0;
    virtual void AddListener(IWaveObserver* observer) = 0;
    virtual void RemoveListener(IWaveObserver* observer) = 0;
};
class IWaveControllerSetFactory {
public:
    virtual ~IWaveControllerSetFactory() = default;
    virtual std::shared_ptr<IWaveSetController> Create(std::shared_ptr<const IWaveSetConfiguration> configuration) = 0;
};

}  // namespace game
