#include "game/Features/Shelters/ShelterConfigurations.h"

namespace game {

DESCRIBE(ShelterConfigurations, environmentLayers, minimalHeight, radius, maxLength)

}  // namespace game
