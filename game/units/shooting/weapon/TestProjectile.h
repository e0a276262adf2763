#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Event.h"
#include "engine/physics/Physics.h"
#include "engine/physics/SphereCollider.h"
#include "game/common/effects/EffectSelector.h"
#include "game/common/pools/AbstractPoolableElement.h"
#include "game/units/attributes/DamageAttribute.h"

namespace game {

class DamageObject;
class IDamagable;
class IGameEventTrackSystem;
class IUnit;
class ProjectileSplash;
class ProjectileTornado;
class SignalBus;
class UnitReactionData;

/// The projectile of a shot: flies straight on until it hits something.
class TestProjectile : public AbstractPoolableElement {
public:
    static constexpr float LIFETIME = 5;     // s
    static constexpr bool Injected = false;  // the weapon passes the services
    TestProjectile();
    ~TestProjectile() override;
    void Construct(SignalBus* signalBus, IGameEventTrackSystem* gameEventTrackSystem);
    /// From now on, the projectile owns the damage.
    void Shoot(IUnit* sender, Vector3 position, Vector3 direction, DamageObject* damageObject, Transform* weapon,
               int hitLayers, const std::vector<std::string>& ignoreTags);
    void TryHitTarget(const RayHit& hit, IDamagable* target);
    /// The damage at the projectile's current distance. The projectile still owns it.
    const DamageObject& GetDamage();
    bool IsActive() const;
    IUnit* Sender() const { return _sender.Get(); }
    int HitLayer() const { return _hitLayer; }
    Event<>& OnShoot() { return _onShoot; }
    Event<const RayHit&>& OnHitTarget() { return _onHitTarget; }
    void OnReturned() override;

    float flySpeed = 0;  // m/s
    bool disableDamage = false;
    bool scaleDamageByDistance = false;
    float distanceScaleLimit = 0;        // m, at the end of the curve
    AnimationCurve damageScaleProgress;  // by share of that distance
    float impactValue = 0;

protected:
    void OnLateUpdate() override;

private:
    bool CanHitTarget(const Transform& target) const;
    void SendEventTrackAnalytics();
    void DropDamage();

    Ref<ProjectileTornado> tornado;  // may be absent
    SignalBus* _signalBus = nullptr;
    IGameEventTrackSystem* _gameEventTrackSystem = nullptr;
    int _hitLayer = -1;
    std::vector<std::string> _ignoreTags;
    DamageObject* _damageObject = nullptr;
    float _launchDamage = 0;
    Ref<Transform> _shooterTransform;
    Vector3 _startPosition{0};
    Ref<IUnit> _sender;
    float _lifetime = 0;  // s since it was fired
    RayHit _hitInfo;
    bool _isActive = false;
    Event<> _onShoot;
    Event<const RayHit&> _onHitTarget;

    DESCRIBED(TestProjectile)
};

/// Hurts everything around the point of impact.
class ProjectileSplash : public Component {
protected:
    void OnCreated() override;

private:
    void OnHitTarget(const RayHit& hit);

    Ref<TestProjectile> projectile;
    float radius = 0;  // m
    EffectSelector splashEffect;
    bool isEffectOnGround = false;        // false: where it exploded
    AnimationCurve splashImpactProgress;  // how much of the damage is lost, by share of the radius
    std::vector<DamageAttribute> projectileAttributes;
    std::shared_ptr<UnitReactionData> projectileReaction;
    bool isExplosion = true;
    friend class TestProjectile;
    SignalBus* _signalBus = nullptr;

    DESCRIBED(ProjectileSplash)
};

/// Also hits anything that its trigger touches, not only what is straight ahead.
class ProjectileCollisionHandler : public Component {
protected:
    void OnCreated() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;

private:
    Ref<TestProjectile> Projectile;
    int TriggerLayers = 0;              // a mask
    float startDetectionsDelay = 0.5f;  // s
    float _spawnTime = 0;               // game time

    DESCRIBED(ProjectileCollisionHandler)
};

/// Makes the trigger grow after the shot.
class ProjectileSizeController : public Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    Ref<TestProjectile> projectile;
    Ref<SphereCollider> projectileCollider;
    Vector2 sizeRange{0};            // m
    float increaseDuration = 0.01f;  // s
    float _currentShootDuration = 0;

    DESCRIBED(ProjectileSizeController)
};

/// Leaves a tornado where the projectile ends.
class ProjectileTornado : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;

private:
    static constexpr float GroundCheckDistance = 100;  // m
    void SpawnTornado();

    Ref<TestProjectile> projectile;
    std::string TornadoId;
    float TornadoDestroyDelay = 5, ProjectileDestroyDelay = 2;  // s
    int GroundChekLayers = 0, TriggerLayers = 0;                // masks
    friend class TestProjectile;
    SignalBus* _signalBus = nullptr;
    float _lifetime = 0;   // s left
    float _spawnTime = 0;  // game time

    DESCRIBED(ProjectileTornado)
};

class MuzzleFlashEffect : public LifetimePoolableElement {
public:
    bool attachToEmitter = false;

    DESCRIBED(MuzzleFlashEffect)
};

}  // namespace game
