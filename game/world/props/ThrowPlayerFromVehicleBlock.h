#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/loop/Routine.h"
#include "engine/scene/Component.h"
#include "game/world/props/BowlingPin.h"

namespace game {
using namespace engine;

class IPlayerProvider;

/// A wall that stops a fast car and throws its driver through the air, towards one of its targets.
class ThrowPlayerFromVehicleBlock : public Component {
public:
    static constexpr float MinimalSqrMagnitudeForThrowUnit = 100;  // (m/s)²

    void Construct(IPlayerProvider* playerProvider) { _playerProvider = playerProvider; }
    Event<>& OnThrowPlayerAction() { return _onThrowPlayerAction; }
    /// Bends a throw towards the target that it would nearly hit; its speed stays the same.
    Vector3 AutoAim(Vector3 velocity, Vector3 from) const;

protected:
    void OnContactStarted(const Contact& contact) override;
    void OnDestroyed() override { RestoreLayer(); }

private:
    Routine ThrowPlayer(Vector3 velocity);
    void RestoreLayer();

    int layerForCarInThrowState = 0;  // a layer that lets people through
    float layerChangeTime = 0.5f;     // s
    float angularVelocityY = 15;      // rad/s at full steering
    std::vector<Ref<TargetForThrowPlayer>> targets;
    float ignoreAutoAimAngle = 1.25f;  // degrees: within this it hits the target anyway
    float maxAutoAimAngle = 15;        // degrees

    IPlayerProvider* _playerProvider = nullptr;
    int _vehicleLayer = 0;            // the original layer of the car being changed …
    Ref<SceneObject> _playerVehicle;  // … if there is one
    Event<> _onThrowPlayerAction;

    DESCRIBED(ThrowPlayerFromVehicleBlock)
};

}  // namespace game
