#pragma once
#include <span>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Component.h"

namespace engine {

/// The physical side of a person: eleven capsules on the bones, with joints between them. While it follows the pose the
/// bodies are kinematic and take each written bone along; simulated, they take over with the pose's own speed, and
/// write the bones that have a body. Whoever writes the pose stops doing so meanwhile, and goes on after FollowPose.
class RagdollRig : public Component {
public:
    /// Makes the bodies, colliders and joints on these bones, one for each HumanBone in its order, in their present
    /// pose: standing, arms down or out. Bones may be missing, but for the hips.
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
