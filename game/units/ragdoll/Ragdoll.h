#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Component.h"
#include "game/units/animator/IUnitSkinPart.h"
#include "game/units/ragdoll/IRagdoll.h"

namespace engine {
class Animator;
}

namespace game {

class IUnit;

/// The physical bodies on a skin's bones: they follow the animation until they take over from it, and later hand the
/// bones back. If a skin has no bodies of its own, they are made on creation.
class Ragdoll : public Component, public IRagdoll, public IUnitSkinPart {
public:
    enum class RagdollState : std::uint8_t { animated, ragdolled, blendToAnim };

    Event<>& OnActivate() override { return _onActivate; }
    bool IsStabilized() const override;
    bool IsRagdolled() const override { return _isActiveRagdoll; }
    Vector3 Position() const override;
    Vector3 Forward() const override;
    RigidBody* ParentRigb() const override { return _parentRigb.Get(); }
    void SetParentRigb(RigidBody* body) override { _parentRigb = body; }
    std::span<RigidBody* const> BodyParts() const override { return bodyParts; }
    void SetBodyParts(std::vector<RigidBody*> parts) { bodyParts = std::move(parts); }
    void Activate() override;
    void BlendToAnim() override;
    void Restore() override;
    void Reset() override;
    void TakeImpact(const ImpactData& impactData) override;
    void TakeImpact(Vector3 force) override;
    void TryEnableKinematic() override;
    void DisableKinematic() override;
    void ActiveByCheat() override { _forceActive = true; }
    RigidBody* GetParentRigidbody() const override { return ParentRigb(); }
    void SetLayer(int layer) override;

    Transform* RootTransform() const;
    void SetOwner(IUnit* unit) override;
    RagdollState State() const { return state; }

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void SetKinematic(bool value);
    void SetGravity(bool value);

    Ref<Animator> _animator;
    Ref<Transform> _rootTransform;  // the root body's parent while animated
    Ref<RigidBody> _parentRigb;     // the pelvis
    std::vector<RigidBody*> bodyParts;
    bool _forceActive = false;
    bool _isActiveRagdoll = false;
    RagdollState state = RagdollState::animated;
    Vector3 _rootPosition{0};  // at rest
    Quaternion _rootRotation{1, 0, 0, 0};
    // The last values set for all limbs.
    bool _useGravity = true;
    bool _isKinematic = false;
    int _layer = -1;

    Ref<IUnit> _unit;  // who is wearing the skin
    Event<> _onActivate;

    DESCRIBED(Ragdoll)
};

}  // namespace game
