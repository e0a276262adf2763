/*
 * Binds CashViewService in the container as the implementation of ICashViewService.
 */
#include "game/metagame/money/CashViewService.h"

#include "game/common/Binding.h"

namespace game {

BINDING(CashViewService) { builder.Bind<ICashViewService, CashViewService>(); }

}  // namespace game
