/*
 * Declares what decides on and places the marks of shots. DecalManager depends on
 * IDecalConfiguration alone for the choice, so the lookup can change without touching the placing.
 * The manager is started through INeedInitialize and then driven by signals; nobody calls it
 * directly.
 */
#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/common/pools/AbstractPoolableElement.h"

namespace engine {
class Material;
}

namespace game {

class PoolsStorage;
class SignalBus;
struct DecalConfig;
struct DecalInfo;
struct SpawnDecalSignal;

class Decal : public LifetimePoolableElement {
    DESCRIBED(Decal)
};
class HitEffect : public LifetimePoolableElement {
    DESCRIBED(HitEffect)
};

class IDecalConfiguration {
public:
    virtual ~IDecalConfiguration() = default;
    /// nullptr: shots leave nothing there.
    virtual const DecalInfo* TryGetInfo(const std::string& tag, const Material* surfaceMaterial) const = 0;
};
class DecalConfiguration final : public Implements<IDecalConfiguration> {
public:
    static constexpr const char* Untagged = "Untagged";
    // The config is kept as a raw pointer and has to outlive this object.
    explicit DecalConfiguration(DecalConfig* config) : _config(config) {}
    // The result points into the config's own list, so it is valid until that list is changed.
    const DecalInfo* TryGetInfo(const std::string& tag, const Material* surfaceMaterial) const override;

private:
    DecalConfig* _config;
};

/// Leaves bullet holes and sparks where shots hit.
class DecalManager final : public Implements<INeedInitialize> {
public:
    DecalManager(IDecalConfiguration* configuration, PoolsStorage* poolsStorage, SignalBus* signalBus)
        : _configuration(configuration), _poolsStorage(poolsStorage), _signalBus(signalBus) {}
    void Initialize() override;

private:
    void OnSpawnDecal(const SpawnDecalSignal& signal);

    IDecalConfiguration* _configuration;
    PoolsStorage* _poolsStorage;
    SignalBus* _signalBus;
    // Set by Initialize and kept as long as the manager lives.
    Subscription _decals;
};

}  // namespace game
