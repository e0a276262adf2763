#include "game/Features/Traffic/CarAIConfiguration.h"

namespace game {

DESCRIBE(CarAIConfiguration, drunkDriverProbability, recklessDriverProbability)

}  // namespace game
