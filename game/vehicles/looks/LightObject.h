#pragma once
#include <memory>

#include "engine/base/Color.h"
#include "engine/loop/Routine.h"
#include "game/vehicles/damage/GlassDO.h"

namespace engine {
class Animator;
}

namespace game {

enum class CarLightType { Main, Brake, TurnLeft, TurnRight, Reverse, Alarm };
DESCRIBE_ENUM(CarLightType, Main, Brake, TurnLeft, TurnRight, Reverse, Alarm)

/// A lamp of a vehicle.
class LightObject : public GlassDO {
public:
    game::CarLightType CarLightType = game::CarLightType::Main;
    Ref<SceneObject> LightGO;                      // shown while the lamp is lit
    const Material* OnLightMaterial = nullptr;     // of the lit glass
    bool IsSoftSwitch = false;                     // fades in and out
    float OnSwitchSpeed = 10, OffSwitchSpeed = 2;  // 1/s
    float Intensity = 2;
    bool EnableOnStart = false;

    bool LightIsOn() const { return _lightIsOn; }
    void Switch() { Switch(!_lightIsOn, true); }
    void Switch(bool value, bool forceSwitch);
    void TryInitSoftSwitch();
    void InitDamageObject() override;
    void DoDeath() override;
    void RestoreObject() override;

protected:
    void OnStart() override;

private:
    void HardSwitch();
    Routine SoftSwitch(bool value, bool forceSwitch);
    void SetGlow(Color color);

    std::shared_ptr<Material> _materialForSoftSwitch;
    Ref<Animator> _lightsAnimator;
    Routine _softSwitch;
    bool _lightIsOn = false;

    DESCRIBED(LightObject)
};

}  // namespace game
