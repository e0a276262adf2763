#include "game/vehicles/CarNightLights.h"

#include "engine/render/Environment.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/looks/CarLighting.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {

DESCRIBE(CarNightLights, Dusk, Dawn)

void CarNightLights::OnStart() {
    _car = Object().Get<CarController>();
    _lighting = Object().Get<CarLighting>();
}

void CarNightLights::UpdateTime(float normalizedTime) {
    const float hour = normalizedTime * 24;
    _isDark = hour > Dusk || hour < Dawn;
}

void CarNightLights::OnUpdate() {
    constexpr float Gloomy = 0.5f;  // share of the sky covered by clouds
    const bool isLit = (_isDark || Environment::Overcast() > Gloomy) && _car && _car->EngineIsOn();
    if (isLit == _isLit || !_lighting) return;
    _isLit = isLit;
    _lighting->SetActiveMainLights(isLit);
}

}  // namespace game
