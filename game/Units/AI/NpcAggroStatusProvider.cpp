/*
 * Tells whether some active enemy NPC currently has a player as its enemy. Each call walks the
 * provider's active list and reads every NPC's EnemySensor until one matches, so the answer
 * follows the sensors and nothing is cached here.
 */
#include <algorithm>

#include "engine/container/Implements.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/AI/INpcAggroStatusProvider.h"
#include "game/Units/AI/Sensors/EnemySensors.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/NPC/INpcProvider.h"
#include "game/Units/NPC/NpcController.h"

namespace game {
namespace {

class NpcAggroStatusProvider final : public Implements<INpcAggroStatusProvider> {
public:
    explicit NpcAggroStatusProvider(INpcProvider* npcProvider) : _npcProvider(npcProvider) {}
    bool EnemyDetectPlayer() const override {
        const auto enemies = _npcProvider->ActiveEnemy().Items();
        return std::any_of(enemies.begin(), enemies.end(), [](const NpcController* npc) {
            // A unit with no sensor storage, or a storage with no EnemySensor, counts as having
            // detected nobody.
            auto* storage = UnitAgentSensorStorage::Of(npc->Unit());
            const auto* sensor = storage == nullptr ? nullptr : storage->Get<EnemySensor>();
            return npc->Role() == NpcRole::Enemy && sensor != nullptr && sensor->Enemy() != nullptr &&
                   sensor->Enemy()->IsPlayer();
        });
    }

private:
    INpcProvider* _npcProvider;
};

}  // namespace

BINDING(NpcAggroStatusProvider) { builder.BindInterfacesTo<NpcAggroStatusProvider>(); }

}  // namespace game
