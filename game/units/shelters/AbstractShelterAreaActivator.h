#pragma once
#include "engine/scene/Component.h"
#include "game/units/shelters/IShelterActivationService.h"

namespace game {

/// On the same object as a set of shelters: switches them on and off depending on the thing that provides the cover.
class AbstractShelterAreaActivator : public Component, public IShelterAreaActivator {
public:
    Event<bool>& OnSetActiveState() override { return _onSetActiveState; }

private:
    Event<bool> _onSetActiveState;
};

}  // namespace game
