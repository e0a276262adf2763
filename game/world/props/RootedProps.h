#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
class RigidBody;
}

namespace game {
using namespace engine;

class IVehicleSeatPlace;

/// Part of the ground for people: a tree, a kiosk. A tank fells them all, the hero's car only light ones. A tree then
/// lies about like any other prop, and whatever has a "BreakActionsContainer" does what that says: a kiosk goes to
/// pieces, a hedge is crushed. All are back when their chunk is loaded again.
class RootedProps : public Component {
public:
    /// Takes the speed of what runs into it, in m/s. False: it had been uprooted before.
    bool Uproot(Vector3 speed);
    float Mass() const { return mass; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float mass = 300;     // kg
    float radius = 0.9f;  // m, of the place it takes up
    Ref<RigidBody> _body;

    DESCRIBED(RootedProps)
};

/// A volume around a vehicle's body: clears the way before the body touches anything, as each tree would stop it.
class PropsUprooter : public Component {
public:
    void SetIsChasing(bool isChasing);  // a patrol car, which also works its way through hedges

protected:
    void OnStart() override;
    void OnFixedUpdate() override;

private:
    void SetVolume();
    void Update(bool = false);

    Vector3 centre{0}, halfSize{0};  // m; if missing, those of its lowest collider
    float heaviest = 200;            // kg; anything heavier stops it
    bool isAlwaysOn = false;         // or only while the player is at the wheel, and in a chase
    bool _isChasing = false;
    IVehicleSeatPlace* _wheel = nullptr;
    Subscription _driver;

    DESCRIBED(PropsUprooter)
};

}  // namespace game
