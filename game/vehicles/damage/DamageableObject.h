#pragma once
#include <limits>

#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

/// A part of a vehicle with its own health: a window, a lamp, a wheel, the engine.
class DamageableObject : public Component {
public:
    float Health = 100;                                   // initial and maximum
    float MaxDamage = std::numeric_limits<float>::max();  // per blow
    float MinHealth = -1;

    Event<float>& OnChangeHealthAction() { return _onChangeHealthAction; }
    Event<>& OnDeathAction() { return _onDeathAction; }

    bool IsDead() const { return Health <= 0; }
    bool IsInited() const { return _isInited; }
    float InitHealth() const { return _initHealth; }
    float HealthPercent() const { return _healthPercent; }  // 0 to 1
    Vector3 LocalCenterPoint() const { return _localCenterPoint; }
    void SetLocalCenterPoint(Vector3 point) { _localCenterPoint = point; }
    float GetClampedDamage(float damage) const;

    virtual void InitDamageObject();
    virtual void SetDamage(float damage);
    void Kill();
    virtual void DoDeath() {}
    virtual void RestoreObject();

    // Of several blows at once, only the hardest counts.
    void AccumulateDamage(float damage) { _damage += damage; }
    void TrySetMaxDamage(float damage) { _damage = damage > _damage ? damage : _damage; }
    void ApplyDamage();
    /// The centre of its visible part, in its own space.
    Vector3 CalculateLocalCenterPoint();

protected:
    void OnCreated() override;

private:
    bool _isInited = false;
    float _initHealth = 0;
    float _healthPercent = 1;
    float _damage = 0;  // not applied yet
    Vector3 _localCenterPoint{0};
    bool _localCenterPointIsCalculated = false;
    Event<float> _onChangeHealthAction;
    Event<> _onDeathAction;

    DESCRIBED(DamageableObject)
};

/// A part that moves when hit.
class MoveableDO : public DamageableObject {
public:
    void RestoreObject() override;
    virtual void MoveObject(Vector3 damageVelocity);
    Vector3 InitialPos() const { return _initialPos; }  // relative to its parent

protected:
    void OnCreated() override;

private:
    Vector3 _initialPos{0};

    DESCRIBED(MoveableDO)
};

}  // namespace game
