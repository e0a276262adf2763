#pragma once
#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

namespace engine {
class Button;
}

namespace game {
using namespace engine;

/// The button for getting into and out of a car.
class CarInteractionButton : public Component {
public:
    Button& CarInteraction() const { return *_carInteraction; }
    void SetIsOnVehicle(bool isOnVehicle) {
        _interactionImage->SetSprite(isOnVehicle ? _carOutInteraction : _carInInteraction);
    }

private:
    Button* _carInteraction = nullptr;
    Image* _interactionImage = nullptr;
    Sprite _carInInteraction, _carOutInteraction;
    DESCRIBED(CarInteractionButton)
};

}  // namespace game
