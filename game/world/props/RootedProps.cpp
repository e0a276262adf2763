#include "game/world/props/RootedProps.h"

#include <array>
#include <span>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/damage/AbstractPropsAction.h"
#include "game/units/damage/DestroyableProps.h"

namespace game {

DESCRIBE(RootedProps, mass)
DESCRIBE(PropsUprooter, centre, halfSize)

void RootedProps::Uproot(Vector3 speed) {
    if (Transform* breaking = GetTransform().Find("BreakActionsContainer")) {
        for (AbstractPropsAction* action : breaking->Object().GetAll<AbstractPropsAction>()) action->Invoke();
        return Object().SetActive(false);
    }
    if (_body && _body->IsEnabled()) return;
    constexpr float Roots = 0.3f;  // m: heavy at the foot, it topples away from the blow
    Object().SetLayer(static_cast<int>(Layer::Destroyable));
    _body = Object().GetOrAdd<RigidBody>();
    _body->SetMass(mass);
    _body->SetCentreOfMass({0, Roots, 0});
    _body->SetInterpolation(Interpolation::Interpolate);
    _body->SetEnabled(true);
    _body->SetVelocity(speed * 0.5f);
    _body->SetAngularVelocity(Cross({0, 1, 0}, speed) * 0.4f);
}

/// Its pool sets it up again, somewhere else.
void RootedProps::OnDisabled() {
    if (!_body) return;
    _body->SetEnabled(false);
    Object().SetLayer(static_cast<int>(Layer::Environment));
}

void PropsUprooter::OnFixedUpdate() {
    constexpr float Slowest = 0.2f;  // m/s
    const RigidBody* body = Object().Get<RigidBody>();
    const Vector3 velocity = body->Velocity();
    if (SquaredLength(velocity) < Slowest * Slowest) return;
    std::array<Collider*, 32> found;
    const Vector3 next = GetTransform().ToWorld(centre) + velocity * (2 * Clock::FixedStep());
    const int count = Physics::OverlapBox(next, halfSize, GetTransform().Rotation(),
                                          MaskOf(Layer::Environment, Layer::Destroyable), found, Triggers::Ignore);
    for (const Collider* thing : std::span(found).first(static_cast<std::size_t>(count))) {
        if (auto* rooted = thing->Object().Get<RootedProps>()) rooted->Uproot(velocity);
        const RigidBody* loose = thing->Body();
        auto* props = loose == nullptr ? nullptr : loose->Object().Get<DestroyableProps>();
        if (props != nullptr && loose->IsKinematic()) props->FirstInteraction();  // a lamp that nobody has touched yet
    }
}

}  // namespace game
