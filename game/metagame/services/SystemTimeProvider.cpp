/*
 * Registers the system clock as the container's source of time.
 */
#include "game/metagame/services/SystemTimeProvider.h"

#include "game/common/Binding.h"

namespace game {

BINDING(SystemTimeProvider) { builder.Bind<IDateTimeProvider, SystemTimeProvider>(); }

}  // namespace game
