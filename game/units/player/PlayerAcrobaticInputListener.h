#pragma once
#include "game/common/input/ButtonState.h"
#include "game/units/UnitComponent.h"
#include "game/units/acrobatics/AcrobaticsConfigs.h"

namespace game {

class IInputService;

/// Reacts to the jump button.
class PlayerAcrobaticInputListener : public UnitComponent {
public:
    static constexpr bool Injected = false;  // the unit factory passes the services
    void Construct(IInputService* inputService);
    Event<>& OnRequestedJump() { return _onRequestedJump; }

private:
    void OnButton(ButtonState state);

    Event<> _onRequestedJump;
    const AcrobaticsConfig* config = nullptr;  // nullptr: jumping is off
    DESCRIBED(PlayerAcrobaticInputListener)
};

}  // namespace game
