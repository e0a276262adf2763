#include <algorithm>

#include "engine/container/Implements.h"
#include "game/common/Binding.h"
#include "game/units/IUnit.h"
#include "game/units/minds/INpcAggroStatusProvider.h"
#include "game/units/minds/sensors/EnemySensors.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"

namespace game {
namespace {

class NpcAggroStatusProvider final : public Implements<INpcAggroStatusProvider> {
public:
    explicit NpcAggroStatusProvider(INpcProvider* npcProvider) : _npcProvider(npcProvider) {}
    bool EnemyDetectPlayer() const override {
        const auto enemies = _npcProvider->ActiveEnemy().Items();
        return std::any_of(enemies.begin(), enemies.end(), [](const NpcController* npc) {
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
