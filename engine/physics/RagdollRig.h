#pragma once
#include <span>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Component.h"

namespace engine {

/// The physical side of a person: eleven capsules on the bones, connected by joints. While following the pose, the
/// bodies are kinematic and move with their bones; when simulated, they continue at the pose's speed and move the bones
/// instead. Code that writes the pose must stop until FollowPose is called.
class RagdollRig : public Component {
public:
    /// Makes the bodies, colliders and joints on these bones, one for each HumanBone in its order, in their present
    /// pose: standing, arms hanging or stretched out. Any bone except the hips may be missing.
    void Build(std::span<Transform* const> bones, float mass = 75);

    std::span<RigidBody* const> Bodies() const { return _bodies; }  // hips first
    RigidBody* Root() const { return _bodies.empty() ? nullptr : _bodies[0]; }
    void SetLayer(int layer);  // of all limbs
    void Simulate();
    void FollowPose();

private:
    std::vector<RigidBody*> _bodies;
    bool _isSimulated = false;

    DESCRIBED(RagdollRig)
};

}  // namespace engine
