#pragma once
#include <limits>
#include <memory>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Component.h"

namespace engine {

struct JointPart;  // its counterpart in the simulation
struct JointSettings;

/// Connects the body of its object to another one, or to the world. Its fields may change at any time; changes apply
/// from the next physics step.
class Joint : public Component {
public:
    ~Joint() override;

    Ref<RigidBody> ConnectedBody;                                // none: the world
    Vector3 Anchor{0};                                           // in the object's space
    bool AutoConfigureConnectedAnchor = true;                    // to where the anchor is at the start
    Vector3 ConnectedAnchor{0};                                  // in the connected body's space, or in the world's
    Vector3 Axis{1, 0, 0};                                       // in the object's space
    bool EnableCollision = false;                                // between the two bodies
    float BreakForce = std::numeric_limits<float>::infinity();   // N; beyond this, OnJointBroken is called and the
                                                                 // joint removed
    float BreakTorque = std::numeric_limits<float>::infinity();  // N m

    RigidBody* Body() const;
    /// Makes the present pose the middle of its limits, as when it was enabled. Changes of bodies, anchors and axes do
    /// so automatically in the next step.
    void Begin();

protected:
    const JointPart* Part() const { return _part.get(); }
    Joint();
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class PhysicsWorld;
    virtual void Fill(JointSettings& settings) const = 0;

    std::unique_ptr<JointPart> _part;

    DESCRIBED(Joint)
};

}  // namespace engine
