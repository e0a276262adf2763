/*
 * Binds a provider that reports no enemy as having detected the player, whatever goes on in the
 * world.
 */
#include "engine/container/Implements.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Units/AI/INpcAggroStatusProvider.h"

namespace game {
namespace {

/// Nobody thinks of fighting yet.
class NobodyAngry final : public Implements<INpcAggroStatusProvider> {
public:
    bool EnemyDetectPlayer() const override { return false; }
};

}  // namespace

STAND_IN(NpcAggroStatusProvider) { builder.BindInterfacesTo<NobodyAngry>(); }

}  // namespace game
