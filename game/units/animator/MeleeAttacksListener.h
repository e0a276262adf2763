/*
 * Passes on what a unit's fists touch, through events at two levels. A collider on a hand has an
 * event that carries the collider along with the thing touched. The listener on the skin has a
 * plainer one with only the thing touched, so its subscribers don't need to know about colliders.
 * Fists are addressed as left or right, and both levels can be switched on and off.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {
// The fixed underlying type lets CreateCollider take this enum by value without the header that
// lists the bones.
enum class HumanBone : std::uint8_t;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

class IDamagable;
class IUnitAnimator;

enum class AttackColliderType { LeftHand, RightHand };
DESCRIBE_ENUM(AttackColliderType, LeftHand, RightHand)

/// Reports what a unit's fists touch during a blow.
class IMeleeAttacksListener {
public:
    virtual ~IMeleeAttacksListener() = default;
    virtual Event<IDamagable*>& OnTriggerDamagable() = 0;
    virtual void SetActiveFist(bool state, bool isRight) = 0;
    virtual void DisableAll() = 0;
};

/// A small sphere on a hand.
class MeleeAttackCollider : public Component {
public:
    MeleeAttackCollider& Initialize(AttackColliderType type, Transform* animatorRoot);
    AttackColliderType Type() const { return _type; }
    Event<IDamagable*, MeleeAttackCollider*>& OnTriggerDamagable() { return _onTriggerDamagable; }
    void SetActive(bool state);

protected:
    void OnTriggerEntered(Collider& own, Collider& other) override;

private:
    bool IsOwnBody(const Transform& touched) const;

    // Off until someone switches the fist on.
    bool _state = false;
    Ref<Transform> _animatorRoot;  // its own body never counts
    AttackColliderType _type = AttackColliderType::LeftHand;
    Event<IDamagable*, MeleeAttackCollider*> _onTriggerDamagable;

    DESCRIBED(MeleeAttackCollider)
};

/// Part of a skin. Animation events switch its fists on and off.
class MeleeAttacksListener : public Component, public IMeleeAttacksListener {
public:
    // Handed out by reference, so subscribers join the listener's own event; the reference is good
    // only while the listener lives.
    Event<IDamagable*>& OnTriggerDamagable() override { return _onTriggerDamagable; }
    void SetActiveFist(bool state, bool isRight) override;
    void DisableAll() override;

protected:
    void OnStart() override;

private:
    MeleeAttackCollider* CreateCollider(AttackColliderType type, HumanBone bone);
    void SetActive(AttackColliderType type, bool state);
    void OnAnimatorEvent(const std::string& eventName);
    void OnHandleTrigger(IDamagable* damagable, MeleeAttackCollider* by);

    Ref<IUnitAnimator> UnitAnimator;
    float colliderRadius = 0.12f;    // m
    Vector3 handOffset{0, 0.1f, 0};  // m, from the hand's bone

    // Plain pointers: clearing this vector doesn't delete the colliders.
    std::vector<MeleeAttackCollider*> _colliders;
    Event<IDamagable*> _onTriggerDamagable;
    Subscription _animationEvents;

    DESCRIBED(MeleeAttacksListener)
};

}  // namespace game
