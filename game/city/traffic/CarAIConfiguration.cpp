#include "game/city/traffic/CarAIConfiguration.h"

namespace game {

DESCRIBE(CarAIConfiguration, drunkDriverProbability, recklessDriverProbability)

}  // namespace game
