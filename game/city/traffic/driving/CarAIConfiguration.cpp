#include "game/city/traffic/driving/CarAIConfiguration.h"

namespace game {

DESCRIBE(CarAIConfiguration, drunkDriverProbability, recklessDriverProbability)

}  // namespace game
