/*
 * Carries out the typed spawn and prewarm calls of ISpawnLootManager with pools from a
 * PoolsStorage, which it refers to but doesn't own, so the storage must live longer.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/world/loot/ISpawnLootManager.h"

namespace game {

class PoolContainer;
class PoolsStorage;

class SpawnLootManager final : public Implements<ISpawnLootManager> {
public:
    explicit SpawnLootManager(PoolsStorage* poolsStorage);

protected:
    Throwable* SpawnThrowable(const std::type_info& kind, const std::string& throwableKey, Transform* target) override;
    void PrewarmThrowable(const std::type_info& kind, const std::string& throwableKey, int count) override;

private:
    PoolsStorage& _poolsStorage;
};

}  // namespace game
