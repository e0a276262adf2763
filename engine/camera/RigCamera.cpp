#include "engine/camera/RigCamera.h"

#include <cmath>
#include <vector>

#include "engine/camera/RigExtension.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

std::vector<RigCamera*>& List() {
    static auto& cameras = *new std::vector<RigCamera*>;
    return cameras;
}

}  // namespace

DESCRIBE(RigCamera, Priority, FieldOfView, Follow, LookAt)

float DampingShare(float damping, float seconds) {
    constexpr float Hundredth = 4.60517f;
    return damping <= 0 ? 1 : 1 - std::exp(-Hundredth * seconds / damping);
}

std::span<RigCamera* const> RigCamera::Active() { return List(); }

void RigCamera::OnEnabled() {
    _isFresh = true;
    List().push_back(this);
}
void RigCamera::OnDisabled() { std::erase(List(), this); }

void RigCamera::TellStage(RigStage stage, RigState& state, float seconds) {
    for (Component* component : Object().Components()) {
        auto* extension = ComponentAs<RigExtension>(*component);
        if (extension != nullptr && extension->IsEnabled()) extension->OnStage(*this, stage, state, seconds);
    }
}

void RigCamera::UpdateState(Vector3 up, float seconds) {
    const bool jumps = std::exchange(_isFresh, false);
    RigState state;
    state.FieldOfView = FieldOfView;
    state.ReferenceUp = up;
    Place(state, seconds, jumps);
    TellStage(RigStage::Body, state, seconds);
    Aim(state, seconds, jumps);
    TellStage(RigStage::Aim, state, seconds);
    TellStage(RigStage::Noise, state, seconds);
    TellStage(RigStage::Finalize, state, seconds);
    _state = state;
    // Without the corrections: a camera that reads its own place must not add them up.
    GetTransform().SetPose(state.Position, state.RawOrientation);
}

bool RigCamera::TellTransition(RigCamera* outgoing, Vector3 up, float seconds) {
    bool answer = false;
    for (RigExtension* extension : Object().GetAll<RigExtension>()) {
        if (extension->IsEnabled()) answer |= extension->OnTransitionFrom(outgoing, up, seconds);
    }
    return answer;
}

void RigCamera::TellShown(RigState& state, float seconds) {
    for (std::size_t i = 0; i < Object().Components().size(); ++i) {
        auto* extension = ComponentAs<RigExtension>(*Object().Components()[i]);
        if (extension != nullptr && extension->IsEnabled()) extension->OnShown(*this, state, seconds);
    }
}

}  // namespace engine
