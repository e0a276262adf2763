/*
 * Declares the service that listens for unit deaths and asks the spawn manager for pickups;
 * Initialize must run before it reacts to anything.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

class IDropConfigurations;
class IDropItem;
class ISignalObservable;
class ISpawnLootManager;
class IUnit;
struct DropConfig;
struct UnitDeathSignal;

/// Drops loot when anyone but the player dies.
class UnitDropService final : public Implements<INeedInitialize> {
public:
    UnitDropService(ISignalObservable* signalObservable, ISpawnLootManager* spawnLootManager,
                    IDropConfigurations* dropConfigurations);
    void Initialize() override;

private:
    bool CanDropWeapon(const IUnit& unit) const;
    void OnUnitDeath(const UnitDeathSignal& signal);
    void Drop(const IDropItem& item, IUnit& unit);
    void Spawn(const DropConfig& config, IUnit& unit);

    // Borrowed: the constructor checks the pointers for null and keeps them as references, so the
    // three objects must outlive the service.
    ISignalObservable& _signalObservable;
    ISpawnLootManager& _spawnLootManager;
    IDropConfigurations& _dropConfigurations;
};

}  // namespace game
