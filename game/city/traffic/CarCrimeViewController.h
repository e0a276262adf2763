#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
class SceneObject;
}  // namespace engine

namespace game {
using namespace engine;

class VehicleSeatSystem;

/// Switches on a police car's signals while the player is wanted.
class CarCrimeViewController : public Component {
public:
    void SetCrimeStatus(bool hasCrime);

private:
    std::vector<Ref<SceneObject>> CrimeAroundViewSet;

    DESCRIBED(CarCrimeViewController)
};

/// Alternating blue and red lights, and a siren while a living driver is there.
class CarLightBar : public Component {
protected:
    void OnUpdate() override;

private:
    std::vector<Ref<SceneObject>> Lamps;
    float FlashTime = 0.17f;  // s
    Ref<AudioSource> Siren;   // may be missing
    Ref<VehicleSeatSystem> _seats;

    DESCRIBED(CarLightBar)
};

}  // namespace game
