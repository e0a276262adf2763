#include "game/ui/controls/CarInteractionButton.h"

#include "engine/ui/Button.h"

namespace game {

DESCRIBE(CarInteractionButton, _carInteraction, _interactionImage, _carInInteraction, _carOutInteraction)

}  // namespace game
