#pragma once
#include "engine/camera/RigState.h"
#include "engine/scene/Component.h"

namespace engine {

class RigCamera;

/// Sits on a rig camera's object and changes what it shows.
class RigExtension : public Component {
public:
    /// After each stage of the camera.
    virtual void OnStage(RigCamera& /*camera*/, RigStage /*stage*/, RigState& /*state*/, float /*seconds*/) {}
    /// The camera takes over from another one, or from none.
    virtual bool OnTransitionFrom(RigCamera* /*outgoing*/, Vector3 /*up*/, float /*seconds*/) { return false; }
    /// While its camera is live: the state about to be shown, even during a blend from another camera.
    virtual void OnShown(RigCamera& /*camera*/, RigState& /*state*/, float /*seconds*/) {}

protected:
    RigCamera* Camera() const;  // on the same object; nullptr if there is none
};

}  // namespace engine
