#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimatorController.h"
#include "engine/animation/AnimatorState.h"
#include "engine/animation/HumanBone.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class AnimatorRun;
struct Pose;

/// What an animator may skip while out of sight. Both move the bones at present: fists, guns and hit boxes are attached
/// to them, and also strike behind the camera.
enum class AnimatorCulling : std::uint8_t { AlwaysAnimate, SkipTransforms };

/// Moves the bones below its object, following the states of its controller. Evaluated once per frame after the update;
/// anything written to bones after that holds until the next evaluation. It never moves its own object.
class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    std::string ControllerName;  // of the initial one
    std::string SkeletonName = "person";

    void SetController(const AnimatorController* controller);  // restarts all states
    bool IsInitialised() const;                                // has a controller and has been active
    bool IsHuman() const;

    // writing a missing parameter does nothing, reading it gives 0
    float GetFloat(int name) const;
    void SetFloat(int name, float value);
    void SetFloat(int name, float target, float damping,
                  float seconds);  // closes 1 - exp(-seconds / damping) of the gap
    int GetInt(int name) const;
    void SetInt(int name, int value);
    bool GetBool(int name) const;
    void SetBool(int name, bool value);
    void SetTrigger(int name);  // stays set until a transition uses it
    void ResetTrigger(int name);
    std::span<const AnimatorParameter> Parameters() const;

    int LayerCount() const;
    int LayerIndex(std::string_view name) const;  // -1: none
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);
    AnimatorState State(int layer) const;
    void Play(int state, int layer, float time = 0);  // in the next evaluation; an unknown state is ignored
    void Restart();                                   // each layer from its first state, as if new; parameters stay
    template <class T> std::vector<T*> Behaviours() const {
        std::vector<T*> found;
        for (const auto& behaviour : AllBehaviours()) {
            if (T* wanted = dynamic_cast<T*>(behaviour.get())) found.push_back(wanted);
        }
        return found;
    }

    Transform* Bone(HumanBone bone) const;  // nullptr while the object is inactive, and without a human skeleton

    bool AppliesRootMotion() const;
    void SetAppliesRootMotion(bool on);
    Event<>& OnRootMotion();        // listeners move the body; then the pose is solved at its new place
    Vector3 RootPosition() const;   // where this frame's motion would bring the object
    Vector3 DeltaPosition() const;  // this frame's motion, in the world
    Quaternion RootRotation() const;

    /// For people standing on something that moves: their bodies have already been carried this far, now their feet
    /// follow.
    void Carry(Vector3 way);
    /// For people who have just turned by this much at once, to the right: their bones follow within a tenth of a
    /// second.
    void EaseTurn(float degrees);
    void ForgetMovement();  // it has been put elsewhere, and its feet had no part in that

    /// An extra evaluation; with 0, new parameters show in the pose at once, without root motion.
    void Evaluate(float seconds);
    /// Overrides the states' pose in the next evaluation, for people in cutscenes.
    void ShowOver(const Pose& pose, float weight);
    void SetUnscaledTime(bool on);
    AnimatorCulling Culling() const;
    void SetCulling(AnimatorCulling culling);

    /// For anything that moved the bones itself, like a ragdoll, and hands them back: call it while they are still in
    /// that pose, and the next poses blend out of it.
    void BlendFromBones(float seconds = 1.3f);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend struct AnimatorList;
    struct Inside;
    std::span<const std::unique_ptr<StateBehaviour>> AllBehaviours() const;
    AnimatorRun* Run() const;
    void FindBones() const;
    void WritePose(float seconds);
    void WriteTracks();

    std::unique_ptr<Inside> _inside;

    DESCRIBED(Animator)
};

}  // namespace engine
