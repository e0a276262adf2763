#include "game/units/shelters/ShelterConfigurations.h"

namespace game {

DESCRIBE(ShelterConfigurations, environmentLayers, minimalHeight, radius, maxLength)

}  // namespace game
