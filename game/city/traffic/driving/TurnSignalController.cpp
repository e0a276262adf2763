#include "game/city/traffic/driving/TurnSignalController.h"

#include <cmath>

#include "engine/loop/Clock.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(TurnSignalController, signals, state)
DESCRIBE(CarSignals, type, signals)

void TurnSignalController::SetState(bool newState) {
    if (newState == state) return;
    state = newState;
    _since = Clock::Time();
    SetLamps(newState);
}

void TurnSignalController::OnUpdate() {
    constexpr float Period = 0.8f;  // s
    if (!state) return;
    const bool isLit = std::fmod(Clock::Time() - _since, Period) < Period / 2;
    if (isLit != _isLit) SetLamps(isLit);
}

void TurnSignalController::SetLamps(bool isLit) {
    _isLit = isLit;
    for (const Ref<SceneObject>& lamp : signals) {
        if (lamp) lamp->SetActive(isLit);
    }
}

void CarSignals::SetState(bool state) const {
    for (const Ref<TurnSignalController>& lamps : signals) {
        if (lamps) lamps->SetState(state);
    }
}

}  // namespace game
