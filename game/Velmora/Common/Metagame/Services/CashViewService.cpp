/*
 * Binds CashViewService to ICashViewService in the container and does nothing else.
 */
#include "game/Velmora/Common/Metagame/Services/CashViewService.h"

#include "game/Infrastructure/Installers/Binding.h"

namespace game {

BINDING(CashViewService) { builder.Bind<ICashViewService, CashViewService>(); }

}  // namespace game
