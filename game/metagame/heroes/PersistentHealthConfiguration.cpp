/*
 * Reads the persistent health settings from the game config on each call. HeroSquad asks for
 * Enabled whenever it creates a member, and the answer holds for that member's whole life.
 */
#include "game/metagame/heroes/PersistentHealthConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/heroes/PersistentHealthConfig.h"

namespace game {

BINDING(PersistentHealthConfiguration) { builder.BindInterfacesTo<PersistentHealthConfiguration>(); }

bool PersistentHealthConfiguration::Enabled() const { return Config().PersistentHealthConfig->Enabled; }
int PersistentHealthConfiguration::HealthRestorePercent() const {
    return Config().PersistentHealthConfig->HealthRestorePercent;
}

}  // namespace game
