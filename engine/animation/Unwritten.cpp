// What animation still owes. Each line goes when its real body comes.
#include "engine/animation/AnimatedProperty.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Limb.h"
#include "engine/animation/Skeleton.h"
#include "engine/base/Errors.h"

namespace engine {

float Skeleton::LegLength(int) const { Unwritten("Skeleton::LegLength"); }
const Skeleton& Skeleton::Get(std::string_view) { Unwritten("Skeleton::Get"); }
void Blend(Pose&, const Pose&, float, std::uint32_t) { Unwritten("Blend"); }
AnimationClip::AnimationClip() = default;
AnimationClip::~AnimationClip() = default;
const AnimationClip& AnimationClip::Get(std::string_view) { Unwritten("AnimationClip::Get"); }
const AnimationClip* AnimationClip::Find(std::string_view) { Unwritten("AnimationClip::Find"); }
void AnimationClip::Sample(float, Pose&) const { Unwritten("AnimationClip::Sample"); }
Vector3 AnimationClip::RootAt(float) const { Unwritten("AnimationClip::RootAt"); }
AnimatedProperty::AnimatedProperty(std::string_view name, int valueCount, Setter set)
    : Name(name), ValueCount(valueCount), Set(set) {}
const AnimatedProperty* AnimatedProperty::Find(std::string_view) { Unwritten("AnimatedProperty::Find"); }
StateBehaviourKind::StateBehaviourKind(std::string_view, Make) {}
StateBehaviourKind::Make StateBehaviourKind::Find(std::string_view) { Unwritten("StateBehaviourKind::Find"); }
int NameHash(std::string_view name) {
    std::uint32_t hash = 2166136261u;
    for (unsigned char letter : name) hash = (hash ^ letter) * 16777619u;
    return hash == ~0u ? 1 : static_cast<int>(hash);
}
struct AnimatorGraph {};
const AnimatorController& AnimatorController::Get(std::string_view) { Unwritten("AnimatorController::Get"); }
const AnimatorController* AnimatorController::Find(std::string_view) { Unwritten("AnimatorController::Find"); }
std::unique_ptr<AnimatorController> AnimatorController::Parse(std::string_view, std::string_view) {
    Unwritten("AnimatorController::Parse");
}
AnimatorController::AnimatorController() = default;
AnimatorController::~AnimatorController() = default;
std::span<const AnimatorParameter> AnimatorController::Parameters() const {
    Unwritten("AnimatorController::Parameters");
}
std::span<const TriggerVariant> AnimatorController::Variants() const { Unwritten("AnimatorController::Variants"); }

class AnimatorRun {};
Animator::Animator() = default;
Animator::~Animator() = default;
void Animator::SetController(const AnimatorController*) { Unwritten("Animator::SetController"); }
const AnimatorController* Animator::GetController() const { Unwritten("Animator::GetController"); }
bool Animator::IsInitialised() const { Unwritten("Animator::IsInitialised"); }
bool Animator::IsHuman() const { Unwritten("Animator::IsHuman"); }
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
float Animator::LayerWeight(int) const { Unwritten("Animator::LayerWeight"); }
void Animator::SetLayerWeight(int, float) { Unwritten("Animator::SetLayerWeight"); }
AnimatorState Animator::State(int) const { Unwritten("Animator::State"); }
void Animator::Play(int, int, float) { Unwritten("Animator::Play"); }
Transform* Animator::Bone(HumanBone) const { Unwritten("Animator::Bone"); }
bool Animator::AppliesRootMotion() const { Unwritten("Animator::AppliesRootMotion"); }
void Animator::SetAppliesRootMotion(bool) { Unwritten("Animator::SetAppliesRootMotion"); }
Event<>& Animator::OnRootMotion() { Unwritten("Animator::OnRootMotion"); }
Vector3 Animator::RootPosition() const { Unwritten("Animator::RootPosition"); }
Vector3 Animator::DeltaPosition() const { Unwritten("Animator::DeltaPosition"); }
Quaternion Animator::RootRotation() const { Unwritten("Animator::RootRotation"); }
void Animator::SetRootRotation(Quaternion) { Unwritten("Animator::SetRootRotation"); }
void Animator::Evaluate(float) { Unwritten("Animator::Evaluate"); }
void Animator::SetUnscaledTime(bool) { Unwritten("Animator::SetUnscaledTime"); }
AnimatorCulling Animator::Culling() const { Unwritten("Animator::Culling"); }
void Animator::SetCulling(AnimatorCulling) { Unwritten("Animator::SetCulling"); }
void Animator::SetSeen(bool) { Unwritten("Animator::SetSeen"); }
void Animator::BlendFromBones(float) { Unwritten("Animator::BlendFromBones"); }
void Animator::OnCreated() { Unwritten("Animator::OnCreated"); }
void Animator::OnEnabled() { Unwritten("Animator::OnEnabled"); }
void Animator::OnDisabled() { Unwritten("Animator::OnDisabled"); }
std::span<const std::unique_ptr<StateBehaviour>> Animator::AllBehaviours() const {
    Unwritten("Animator::AllBehaviours");
}

const AnimationClip* ClipPlayer::Clip() const { Unwritten("ClipPlayer::Clip"); }
void ClipPlayer::SetClip(const AnimationClip*) { Unwritten("ClipPlayer::SetClip"); }
void ClipPlayer::Play() { Unwritten("ClipPlayer::Play"); }
bool ClipPlayer::Play(std::string_view) { Unwritten("ClipPlayer::Play"); }
void ClipPlayer::Stop() { Unwritten("ClipPlayer::Stop"); }
void ClipPlayer::Sample() { Unwritten("ClipPlayer::Sample"); }
float ClipPlayer::Length() const { Unwritten("ClipPlayer::Length"); }
bool ClipPlayer::Loops() const { Unwritten("ClipPlayer::Loops"); }
float ClipPlayer::NormalizedTime() const { Unwritten("ClipPlayer::NormalizedTime"); }
void ClipPlayer::SetNormalizedTime(float) { Unwritten("ClipPlayer::SetNormalizedTime"); }
void ClipPlayer::OnEnabled() { Unwritten("ClipPlayer::OnEnabled"); }
void ClipPlayer::OnDisabled() { Unwritten("ClipPlayer::OnDisabled"); }

Vector3 PlaceJoint(Vector3, Vector3, float, float, Vector3) { Unwritten("PlaceJoint"); }
Quaternion TurnBetween(Vector3, Vector3) { Unwritten("TurnBetween"); }

DESCRIBE(Animator, ControllerName, SkeletonName)
DESCRIBE(ClipPlayer, DefaultClip, Clips, PlaysAtOnce, UsesRealTime)

}  // namespace engine
