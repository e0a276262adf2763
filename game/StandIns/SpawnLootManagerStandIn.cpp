/*
 * Binds a loot manager that throws nothing: spawning gives null and prewarming does nothing.
 */
#include "engine/container/Implements.h"
#include "game/Features/Spawners/ISpawnLootManager.h"
#include "game/Infrastructure/Installers/Binding.h"

namespace game {
namespace {

// The overrides are private here, so they are called through the interface and not on NoLoot
// itself.
class NoLoot final : public Implements<ISpawnLootManager> {
    Throwable* SpawnThrowable(ServiceKey, const std::string&, Transform*) override { return nullptr; }
    void PrewarmThrowable(ServiceKey, const std::string&, int) override {}
};

}  // namespace

STAND_IN(SpawnLootManager) { builder.BindInterfacesTo<NoLoot>(); }

}  // namespace game
