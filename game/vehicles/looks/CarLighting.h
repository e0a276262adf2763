#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/loop/Routine.h"
#include "game/vehicles/looks/LightObject.h"

namespace game {

class CarController;

enum class TurnsStates { Off, Left, Right, Alarm };

/// Switches a car's lamps: brake and reverse lamps automatically, the others on request. A trailer's lamps follow.
class CarLighting : public Component {
public:
    float TurnsSwitchHalfRepeatTime = 0.5f;  // s; a blinking lamp is lit for this long, then dark for as long

    Event<CarLightType, bool>& OnSetActiveLight() { return _onSetActiveLight; }
    CarController* Car() const { return _car.Get(); }
    void SetCar(CarController* car) { _car = car; }
    CarLighting* AdditionalLighting() const { return _additionalLighting.Get(); }
    void SetAdditionalLighting(CarLighting* lighting) { _additionalLighting = lighting; }
    bool MainLightsIsOn() const { return _mainLightsIsOn; }
    TurnsStates CurrentTurnsState() const { return _currentTurnsState; }

    void SetActiveMainLights(bool value) { SetActive(CarLightType::Main, value); }
    void SetActiveBrake(bool value) { SetActive(CarLightType::Brake, value); }
    void SetActiveReverse(bool value) { SetActive(CarLightType::Reverse, value); }
    void SwitchMainLights();
    void TurnsEnable(TurnsStates state);  // the same state again switches it off
    void SetLights(CarLightType type, bool value);
    void SwithOffAllLights();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    std::vector<LightObject*>& LampsOf(CarLightType type) { return _lamps[static_cast<std::size_t>(type)]; }
    void SetActive(CarLightType type, bool value);
    Routine DoTurnsEnable(TurnsStates state);
    void SwitchTurns(bool value);

    std::vector<LightObject*> _lamps[6];  // by type
    Ref<CarController> _car;
    bool _inBrake = false, _inReverse = false;
    bool _mainLightsIsOn = false;
    Routine _blinking;
    std::vector<LightObject*> _activeTurns;
    TurnsStates _currentTurnsState = TurnsStates::Off;
    Ref<CarLighting> _additionalLighting;
    Event<CarLightType, bool> _onSetActiveLight;

    DESCRIBED(CarLighting)
};

}  // namespace game
