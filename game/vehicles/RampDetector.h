#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class IVehicle;

/// Reports to the statistics how fast cars reach a ramp and leave it.
class RampDetector : public Component {
protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    std::vector<Ref<IVehicle>> _vehicles;  // currently on it

    DESCRIBED(RampDetector)
};

}  // namespace game
