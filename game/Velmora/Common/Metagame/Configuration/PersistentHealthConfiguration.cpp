/*
 * Reads the persistent health settings, which sit behind a pointer in the game config and must be
 * present.
 */
#include "game/Velmora/Common/Metagame/Configuration/PersistentHealthConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/PersistentHealthConfig.h"

namespace game {

BINDING(PersistentHealthConfiguration) { builder.BindInterfacesTo<PersistentHealthConfiguration>(); }

bool PersistentHealthConfiguration::Enabled() const { return Config().PersistentHealthConfig->Enabled; }
// The percentage is returned even when Enabled is false, so callers have to check that flag
// themselves.
int PersistentHealthConfiguration::HealthRestorePercent() const {
    return Config().PersistentHealthConfig->HealthRestorePercent;
}

}  // namespace game
