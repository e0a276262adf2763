#include "game/city/crowd/CityCrowdService.h"

#include "game/common/Binding.h"

namespace game {

BINDING(CityCrowdService) { builder.BindInterfacesTo<CityCrowdService>(); }

}  // namespace game
