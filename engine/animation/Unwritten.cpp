// What animation still owes. Each line goes when its real body comes.
#include "engine/animation/Animator.h"
#include "engine/base/Errors.h"

namespace engine {

int NameHash(std::string_view) { Unwritten("NameHash"); }
float Animator::GetFloat(int) const { Unwritten("Animator::GetFloat"); }
void Animator::SetFloat(int, float) { Unwritten("Animator::SetFloat"); }
void Animator::SetFloat(int, float, float, float) { Unwritten("Animator::SetFloat"); }
int Animator::GetInt(int) const { Unwritten("Animator::GetInt"); }
void Animator::SetInt(int, int) { Unwritten("Animator::SetInt"); }
bool Animator::GetBool(int) const { Unwritten("Animator::GetBool"); }
void Animator::SetBool(int, bool) { Unwritten("Animator::SetBool"); }
void Animator::SetTrigger(int) { Unwritten("Animator::SetTrigger"); }
void Animator::ResetTrigger(int) { Unwritten("Animator::ResetTrigger"); }
std::span<const AnimatorParameter> Animator::Parameters() const { Unwritten("Animator::Parameters"); }
int Animator::LayerCount() const { Unwritten("Animator::LayerCount"); }
int Animator::LayerIndex(std::string_view) const { Unwritten("Animator::LayerIndex"); }
void Animator::SetLayerWeight(int, float) { Unwritten("Animator::SetLayerWeight"); }
AnimatorState Animator::State(int) const { Unwritten("Animator::State"); }
void Animator::Play(int, int, float) { Unwritten("Animator::Play"); }
Transform* Animator::Bone(HumanBone) const { Unwritten("Animator::Bone"); }
bool Animator::AppliesRootMotion() const { Unwritten("Animator::AppliesRootMotion"); }
void Animator::SetAppliesRootMotion(bool) { Unwritten("Animator::SetAppliesRootMotion"); }
bool Animator::IsInitialised() const { Unwritten("Animator::IsInitialised"); }
Event<>& Animator::OnRootMotion() { Unwritten("Animator::OnRootMotion"); }
Vector3 Animator::RootPosition() const { Unwritten("Animator::RootPosition"); }
Vector3 Animator::DeltaPosition() const { Unwritten("Animator::DeltaPosition"); }
Quaternion Animator::RootRotation() const { Unwritten("Animator::RootRotation"); }
void Animator::SetRootRotation(Quaternion) { Unwritten("Animator::SetRootRotation"); }
void Animator::Evaluate(float) { Unwritten("Animator::Evaluate"); }
void Animator::SetUnscaledTime(bool) { Unwritten("Animator::SetUnscaledTime"); }

}  // namespace engine
