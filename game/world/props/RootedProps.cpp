#include "game/world/props/RootedProps.h"

#include <algorithm>
#include <array>
#include <span>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/loop/Clock.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/damage/AbstractPropsAction.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/vehicles/seats/IVehicleSeatSystem.h"

namespace game {

DESCRIBE(RootedProps, mass, radius)
DESCRIBE(PropsUprooter, centre, halfSize, heaviest, isAlwaysOn)

static constexpr std::string_view BreakActions = "BreakActionsContainer";

bool RootedProps::Uproot(Vector3 speed) {
    if (Transform* breaking = GetTransform().Find(BreakActions)) {
        for (AbstractPropsAction* action : breaking->Object().GetAll<AbstractPropsAction>()) action->Invoke();
        Object().Get<Collider>()->SetEnabled(false);
        return true;
    }
    if (_body && _body->IsEnabled()) return false;
    // Heavy below the middle, it topples away from the blow; heavy at the foot, it would get up again.
    constexpr float Heaviest = 1;  // m
    const float halfHeight = Object().Get<Collider>()->WorldBounds().Size().y / 2;
    Object().SetLayer(static_cast<int>(Layer::Destroyable));
    _body = Object().GetOrAdd<RigidBody>();
    _body->SetMass(mass);
    _body->SetCentreOfMass({0, std::min(Heaviest, halfHeight), 0});
    _body->SetInterpolation(Interpolation::Interpolate);
    _body->SetEnabled(true);
    _body->SetVelocity(speed * 0.5f);
    _body->SetAngularVelocity(Cross({0, 1, 0}, speed) * 0.4f);
    return true;
}

/// A car left on a crushed hedge would hang on it once it is back, so it comes back crushed.
void RootedProps::OnEnabled() {
    constexpr float Height = 0.5f;  // m
    const Vector3 middle = GetTransform().Position() + Vector3{0, Height, 0};
    std::array<Collider*, 1> car;
    if (GetTransform().Find(BreakActions) != nullptr &&
        Physics::OverlapSphere(middle, radius, MaskOf(Layer::Car), car, Triggers::Ignore) > 0) {
        Uproot(Vector3{0});
    }
}

/// Its pool sets it up again, somewhere else.
void RootedProps::OnDisabled() {
    if (Transform* breaking = GetTransform().Find(BreakActions)) {
        for (AbstractPropsAction* action : breaking->Object().GetAll<AbstractPropsAction>()) action->Restore();
        Object().Get<Collider>()->SetEnabled(true);
    }
    if (!_body) return;
    _body->SetEnabled(false);
    Object().SetLayer(static_cast<int>(Layer::Environment));
}

void PropsUprooter::OnStart() {
    if (halfSize == Vector3{0}) SetVolume();
    const auto* seats = Object().Get<IVehicleSeatSystem>();
    if (isAlwaysOn || seats == nullptr) return;
    _wheel = seats->GetDriverPlace();
    if (_wheel != nullptr) _driver = _wheel->SetOccupiedState().Subscribe({this, &PropsUprooter::Update});
    Update();
}
void PropsUprooter::Update(bool) {
    SetEnabled(_isChasing || (_wheel != nullptr && _wheel->IsOccupied() && _wheel->Passenger()->IsPlayer()));
}
void PropsUprooter::SetIsChasing(bool isChasing) {
    _isChasing = isChasing;
    if (!isAlwaysOn) Update();
}
void PropsUprooter::SetVolume() {
    const std::vector<BoxCollider*> boxes = Object().GetAll<BoxCollider>();
    const auto lowest = std::ranges::min_element(boxes, {}, [](const BoxCollider* box) { return box->Centre().y; });
    if (lowest == boxes.end()) return SetEnabled(false);
    centre = (*lowest)->Centre();
    halfSize = (*lowest)->Size() * 0.5f;
}

void PropsUprooter::OnFixedUpdate() {
    constexpr float Slowest = 0.2f;     // m/s
    constexpr float Resistance = 0.5f;  // share of the thing's mass that takes the vehicle's momentum
    RigidBody* body = Object().Get<RigidBody>();
    const Vector3 velocity = body->Velocity();
    if (SquaredLength(velocity) < Slowest * Slowest) return;
    std::array<Collider*, 32> found;
    const Vector3 next = GetTransform().ToWorld(centre) + velocity * (2 * Clock::FixedStep());
    const int count = Physics::OverlapBox(next, halfSize, GetTransform().Rotation(),
                                          MaskOf(Layer::Environment, Layer::Destroyable), found, Triggers::Ignore);
    for (const Collider* thing : std::span(found).first(static_cast<std::size_t>(count))) {
        auto* rooted = thing->Object().Get<RootedProps>();
        if (rooted != nullptr && rooted->Mass() <= heaviest && rooted->Uproot(velocity)) {
            body->SetVelocity(body->Velocity() * (body->Mass() / (body->Mass() + Resistance * rooted->Mass())));
        }
        const RigidBody* loose = thing->Body();
        auto* props = isAlwaysOn && loose != nullptr ? loose->Object().Get<DestroyableProps>() : nullptr;
        if (props != nullptr && loose->IsKinematic()) props->FirstInteraction();  // a lamp that nobody has touched yet
    }
}

}  // namespace game
