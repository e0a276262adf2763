#pragma once
#include <vector>

#include "engine/base/Owned.h"
#include "engine/base/ReactiveProperty.h"
#include "engine/base/Ref.h"
#include "engine/loop/Task.h"
#include "game/activities/roosters/RoosterBase.h"
#include "game/activities/roosters/RoosterConfigSet.h"
#include "game/activities/roosters/RoosterSkills.h"

namespace engine {
class Collider;
class ParticleSystem;
class RigidBody;
}  // namespace engine

namespace game {

class IRoosterFightService;
class Ragdoll;
class RoosterAI;

/// One of the two fighting roosters.
class RoosterObject : public RoosterBase {
public:
    void Construct(IRoosterFightService* roosterFightService) { _roosterFightService = roosterFightService; }
    void Setup(const RoosterConfig& config, bool isPlayer, Vector3 arenaCenter, float arenaRadius);
    Event<>& OnHit() { return _onHit; }  // a blow reaches it, even if it is dodged
    Event<RoosterObject*>& OnDead() { return _onDead; }
    IReadOnlyReactiveProperty<int>& Health() { return _health; }
    bool IsDead() const { return _health.Value() < 1; }
    bool IsPlayer() const { return _isPlayer; }
    const RoosterConfig& Config() const { return *_config; }
    Transform* CameraPoint() const { return cameraPoint; }
    const RoosterAttack* AttackSkill() const { return _attackSkill.get(); }  // nullptr before the first frame
    const RoosterDodge* DodgeSkill() const { return _dodgeSkill.get(); }     // nullptr before the first frame
    void SetHorizontalInput(float input) { _horizontalInput = input; }

    void Walk(float input);  // like Move, but not past the other one
    void Attack();
    void Dodge();
    void DamageTarget();  // called at the moment a blow lands
    void PlayTauntAnimation() { Play("Taunt"); }
    void Win();
    void Lose();

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnAnimationEvent(std::string_view name, std::string_view text) override;

private:
    RoosterObject* Opponent() const;
    Task<> Hit(int damage);
    void Die();
    void ToggleRagdollColliders(bool isEnabled);

    Transform* cameraPoint = nullptr;
    Ragdoll* ragdoll = nullptr;
    RigidBody* mainBody = nullptr;
    Collider* fightCollider = nullptr;
    RoosterAI* roosterAI = nullptr;
    ParticleSystem* hitParticle = nullptr;
    Transform* crown = nullptr;  // for the winner
    Transform* smile = nullptr;  // for the loser
    IRoosterFightService* _roosterFightService = nullptr;
    const RoosterConfig* _config = nullptr;
    ReactiveProperty<int> _health;
    Owned<RoosterAttack> _attackSkill;
    std::unique_ptr<RoosterDodge> _dodgeSkill;
    float _horizontalInput = 0;
    bool _isPlayer = false;
    bool _isHitEnemy = false;  // the other one was within reach when it struck
    Event<> _onHit;
    Event<RoosterObject*> _onDead;

    DESCRIBED(RoosterObject)
};

}  // namespace game
