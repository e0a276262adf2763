#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimatorState.h"
#include "engine/animation/HumanBone.h"
#include "engine/base/Errors.h"
#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

int NameHash(std::string_view name);  // of parameters and states; never -1
enum class ParameterKind : std::uint8_t { Float, Int, Bool, Trigger };
struct AnimatorParameter {
    std::string Name;
    ParameterKind Kind = ParameterKind::Float;
    float Default = 0;
};

class Animator : public Component {  // a write to a missing parameter does nothing
public:
    float GetFloat(int name) const;
    void SetFloat(int name, float value);
    void SetFloat(int name, float target, float damping, float seconds);  // closes 1 - exp(-seconds / damping) of the gap
    int GetInt(int name) const;
    void SetInt(int name, int value);
    bool GetBool(int name) const;
    void SetBool(int name, bool value);
    void SetTrigger(int name);
    void ResetTrigger(int name);
    std::span<const AnimatorParameter> Parameters() const;
    int LayerCount() const;
    int LayerIndex(std::string_view name) const;  // -1: none
    void SetLayerWeight(int layer, float weight);
    AnimatorState State(int layer) const;
    void Play(int state, int layer, float time = 0);
    template <class T> std::vector<T*> Behaviours() const { Unwritten("Animator::Behaviours"); }
    Transform* Bone(HumanBone bone) const;
    bool AppliesRootMotion() const;
    void SetAppliesRootMotion(bool on);
    bool IsInitialised() const;
    Event<>& OnRootMotion();  // listeners move the body; the pose is solved after that, where it then stands
    Vector3 RootPosition() const;
    Vector3 DeltaPosition() const;
    Quaternion RootRotation() const;
    void SetRootRotation(Quaternion rotation);
    void Evaluate(float seconds);
    void SetUnscaledTime(bool on);
};

}  // namespace engine
