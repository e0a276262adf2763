#pragma once
#include <span>

#include "engine/base/Ref.h"
#include "engine/camera/RigState.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace engine {

/// A proposal for how to show the world. The rig brain on the drawing camera shows the active one of the highest
/// priority; among equals, the one switched on last.
class RigCamera : public Component {
public:
    int Priority = 10;
    float FieldOfView = 50;  // degrees, vertical

    Transform* FollowTarget() const { return Follow.Get(); }
    virtual void SetFollowTarget(Transform* target) { Follow = target; }
    Transform* LookAtTarget() const { return LookAt.Get(); }
    virtual void SetLookAtTarget(Transform* target) { LookAt = target; }

    const RigState& State() const { return _state; }  // as last updated
    /// Updates the state. The first time after being switched on, it jumps to its place without damping.
    void UpdateState(Vector3 up, float seconds);
    /// The next update jumps: for a target that was teleported.
    void Jump() { _isFresh = true; }
    /// True if an extension wants it so.
    bool TellTransition(RigCamera* outgoing, Vector3 up, float seconds);
    void TellShown(RigState& state, float seconds);

    static std::span<RigCamera* const> Active();  // active ones, the latest last

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    /// The camera's place, and its direction before the aim. `jumps`: without damping.
    virtual void Place(RigState& state, float seconds, bool jumps) = 0;
    virtual void Aim(RigState& state, float seconds, bool jumps) = 0;

    Ref<Transform> Follow, LookAt;

private:
    void TellStage(RigStage stage, RigState& state, float seconds);

    RigState _state;
    bool _isFresh = true;

    DESCRIBED(RigCamera)
};

/// The share of a gap that a damped value closes: after `damping` seconds one hundredth of the gap is left.
float DampingShare(float damping, float seconds);

}  // namespace engine
