#include "game/vehicles/damage/DamageableObject.h"

#include <algorithm>
#include <utility>

#include "engine/base/Math.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(DamageableObject, Health, MaxDamage, MinHealth)
DESCRIBE_DERIVED(MoveableDO, DamageableObject)

void DamageableObject::OnCreated() {
    InitDamageObject();
    _localCenterPoint = CalculateLocalCenterPoint();
}

void DamageableObject::InitDamageObject() {
    if (std::exchange(_isInited, true)) return;
    _initHealth = Health;
    _healthPercent = 1;
}

Vector3 DamageableObject::CalculateLocalCenterPoint() {
    if (std::exchange(_localCenterPointIsCalculated, true)) return _localCenterPoint;
    const auto* renderer = Object().Get<Renderer>();
    return renderer == nullptr ? Vector3{0} : GetTransform().ToLocal(renderer->WorldBounds().Centre());
}

float DamageableObject::GetClampedDamage(float damage) const { return Clamp(damage, 0.0f, MaxDamage); }

void DamageableObject::SetDamage(float damage) {
    damage = GetClampedDamage(damage);
    if (IsDead()) return;
    Health = Clamp(Health - damage, MinHealth, _initHealth);
    _healthPercent = _initHealth > 0 ? Clamp01(Health / _initHealth) : 0;
    _onChangeHealthAction(Health);
    if (!IsDead()) return;
    _onDeathAction();
    DoDeath();
}

void DamageableObject::Kill() {
    if (IsDead()) return;
    _onChangeHealthAction(0);
    _healthPercent = 0;
    Health = 0;
    _onDeathAction();
    DoDeath();
}

void DamageableObject::ApplyDamage() { SetDamage(std::exchange(_damage, 0.0f)); }

void DamageableObject::RestoreObject() {
    if (Health == _initHealth) return;
    _damage = 0;
    Health = _initHealth;
    _healthPercent = 1;
    _onChangeHealthAction(_initHealth);
}

void MoveableDO::OnCreated() {
    DamageableObject::OnCreated();
    _initialPos = GetTransform().LocalPosition();
}

void MoveableDO::RestoreObject() {
    DamageableObject::RestoreObject();
    GetTransform().SetLocalPosition(_initialPos);
}

void MoveableDO::MoveObject(Vector3 damageVelocity) {
    GetTransform().SetLocalPosition(GetTransform().LocalPosition() + damageVelocity);
}

}  // namespace game
