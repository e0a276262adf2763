#include "game/Infrastructure/NeedInitializeManager.h"

#include "game/Infrastructure/Installers/Binding.h"

namespace game {

BINDING(NeedInitializeManager) { builder.BindInterfacesTo<NeedInitializeManager>(); }

}  // namespace game
