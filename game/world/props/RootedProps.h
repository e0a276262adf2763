#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
class RigidBody;
}

namespace game {
using namespace engine;

/// Part of the ground for everybody but a tank: a tree, a kiosk. A tree then lies about like any other prop, and
/// whatever has a "BreakActionsContainer" goes to pieces. Both are back when their chunk is loaded again.
class RootedProps : public Component {
public:
    void Uproot(Vector3 speed);  // m/s, of what runs into it

protected:
    void OnDisabled() override;

private:
    float mass = 300;  // kg
    Ref<RigidBody> _body;

    DESCRIBED(RootedProps)
};

/// A volume around a tank's hull: clears the way before the hull touches anything, as each tree would stop it.
class PropsUprooter : public Component {
protected:
    void OnFixedUpdate() override;

private:
    Vector3 centre{0}, halfSize{1};

    DESCRIBED(PropsUprooter)
};

}  // namespace game
