#pragma once
#include "engine/scene/Component.h"
#include "game/units/shelters/IShelterActivationService.h"

namespace game {

/// Beside a set area: switches its shelters with the thing that carries them.
class AbstractShelterAreaActivator : public Component, public IShelterAreaActivator {
public:
    Event<bool>& OnSetActiveState() override { return _onSetActiveState; }

private:
    Event<bool> _onSetActiveState;
};

}  // namespace game
