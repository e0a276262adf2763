/*
 * Makes SystemTimeProvider the implementation behind IDateTimeProvider.
 */
#include "game/Velmora/Common/Metagame/Services/SystemTimeProvider.h"

#include "game/Infrastructure/Installers/Binding.h"

namespace game {

BINDING(SystemTimeProvider) { builder.Bind<IDateTimeProvider, SystemTimeProvider>(); }

}  // namespace game
