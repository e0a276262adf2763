#pragma once
#include <string>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/SceneObject.h"

namespace game {
using namespace engine;

class IPlayerProvider;
class IVehicle;

/// What the player brings somebody in his car. Whoever it is for has it in his mind: see ReceiveAction.
class Delivery : public Component {
public:
    void Construct(IPlayerProvider* playerProvider) { _playerProvider = playerProvider; }
    bool IsDue() const { return load != nullptr; }
    const IVehicle* Car() const;  // with the goods; nullptr: the player isn't in it
    Ref<SceneObject> Take();

private:
    std::string car;
    Ref<SceneObject> load;  // hidden until it is taken
    IPlayerProvider* _playerProvider = nullptr;

    DESCRIBED(Delivery)
};

}  // namespace game
