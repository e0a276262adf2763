#include "game/vehicles/simulation/BikeWheel.h"

#include "engine/base/Geometry.h"
#include "engine/base/Math.h"
#include "engine/scene/Transform.h"
#include "game/vehicles/simulation/VehicleController.h"

namespace game {
namespace {

constexpr float DegreesPerTurn = 6.28f;  // per second, for each revolution per minute

}  // namespace

DESCRIBE_DERIVED(BikeWheel, Wheel)

void BikeWheel::OnStart() {
    Wheel::OnStart();
    if (View) _startLocalPos = View->LocalPosition();
}
void BikeWheel::UpdateView(float deltaTime) {
    if (!View || IsDead() || Vehicle->LODLevel() > 1) return;
    _currentRotateAngle = DeltaAngle(0, _currentRotateAngle + _rpm * deltaTime * DegreesPerTurn);
    View->SetLocalRotation(AngleAxis(_currentRotateAngle, {1, 0, 0}));
}
void BikeWheel::RestoreObject() {
    Wheel::RestoreObject();
    if (View) View->SetLocalPosition(_startLocalPos);
}
void BikeWheel::MoveObject(Vector3 damageVelocity) {
    Wheel::MoveObject(damageVelocity);
    if (View) View->SetLocalPosition(View->LocalPosition() + damageVelocity);
}

}  // namespace game
