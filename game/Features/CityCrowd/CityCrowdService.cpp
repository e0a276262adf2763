#include "game/Features/CityCrowd/CityCrowdService.h"

#include "game/Infrastructure/Installers/Binding.h"

namespace game {

BINDING(CityCrowdService) { builder.BindInterfacesTo<CityCrowdService>(); }

}  // namespace game
