/*
 * Registers the manager under its interfaces; its behaviour is in the header.
 */
#include "game/start/NeedInitializeManager.h"

#include "game/common/Binding.h"

namespace game {

BINDING(NeedInitializeManager) { builder.BindInterfacesTo<NeedInitializeManager>(); }

}  // namespace game
