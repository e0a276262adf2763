#pragma once
#include <span>

#include "engine/base/Ref.h"
#include "engine/camera/RigState.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace engine {

/// A wish for how the world is shown. The rig brain on the drawing camera shows the active one of the highest priority,
/// and among equal ones the one that was switched on last.
class RigCamera : public Component {
public:
    int Priority = 10;
    float FieldOfView = 50;  // degrees, vertical

    Transform* FollowTarget() const { return Follow.Get(); }
    virtual void SetFollowTarget(Transform* target) { Follow = target; }
    Transform* LookAtTarget() const { return LookAt.Get(); }
    virtual void SetLookAtTarget(Transform* target) { LookAt = target; }

    const RigState& State() const { return _state; }  // as it was last worked out
    /// Works the state out now. The first time after it was switched on it jumps to where it belongs, without damping.
    void UpdateState(Vector3 up, float seconds);
    /// The next update jumps: its target was moved by hand.
    void Jump() { _isFresh = true; }
    /// True when an extension wants it so.
    bool TellTransition(RigCamera* outgoing, Vector3 up, float seconds);
    void TellShown(RigState& state, float seconds);

    static std::span<RigCamera* const> Active();  // those that are on, the latest last

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    /// Where the camera stands and where it looks before the aim. `jumps`: without damping.
    virtual void Place(RigState& state, float seconds, bool jumps) = 0;
    virtual void Aim(RigState& state, float seconds, bool jumps) = 0;

    Ref<Transform> Follow, LookAt;

private:
    void TellStage(RigStage stage, RigState& state, float seconds);

    RigState _state;
    bool _isFresh = true;

    DESCRIBED(RigCamera)
};

/// The share of a gap that a damped value closes: after `damping` seconds a hundredth of the gap is left.
float DampingShare(float damping, float seconds);

}  // namespace engine
