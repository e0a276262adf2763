#include "engine/animation/Animator.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <exception>
#include <glm/ext/quaternion_common.hpp>
#include <glm/geometric.hpp>

#include "engine/animation/AnimatorRun.h"
#include "engine/animation/BodySolver.h"
#include "engine/animation/Skeleton.h"
#include "engine/animation/TrackTargets.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {

constexpr float FarthestStep = 2;  // m in one frame: more is a teleport, not a movement
constexpr float FastestBody = 12;  // m/s

Quaternion Between(const Quaternion& a, const Quaternion& b, float u) {
    float side = a.w * b.w + a.x * b.x + a.y * b.y + a.z * b.z < 0 ? -u : u;
    Quaternion q = a * (1 - u) + b * side;
    return q * (1 / std::sqrt(q.w * q.w + q.x * q.x + q.y * q.y + q.z * q.z));
}
float YawOf(Vector3 direction) { return std::atan2(direction.x, direction.z); }

float GroundAt(Vector3 foot) {
    constexpr float Above = 0.45f, Below = 0.4f;  // m, the range in which a step may be
    RayHit hit;
    const int count = Physics::Raycast(foot + Vector3{0, Above, 0}, {0, -1, 0}, Above + Below,
                                       MaskOf(Layer::Default, Layer::Environment), {&hit, 1}, Triggers::Ignore);
    return count > 0 ? hit.Point.y : foot.y;
}

}  // namespace

/// All active animators, in the order they were activated.
struct AnimatorList {
    static std::vector<Animator*>& All() {
        static std::vector<Animator*> all;
        return all;
    }
    static void Add(Animator* animator) { All().push_back(animator); }
    static void Remove(Animator* animator) {  // may be called during the evaluation
        auto found = std::find(All().begin(), All().end(), animator);
        if (found != All().end()) *found = nullptr;
    }
    static void EvaluateAll();

    static inline std::vector<Frustum> Views;  // of all cameras, in this frame
    static bool MayBeSeen(Vector3 person) {
        constexpr float Near = 20, Room = 5;  // m; a long shadow falls into the picture from outside
        const Camera* main = Camera::Main();
        return main == nullptr || glm::distance(main->GetTransform().Position(), person) < Near ||
               std::ranges::any_of(Views, [&](const Frustum& view) { return view.Contains(person, Room); });
    }
};

struct Animator::Inside {
    const AnimatorController* Controller = nullptr;
    std::unique_ptr<AnimatorRun> Run, FormerRun;
    const engine::Skeleton* Skeleton = nullptr;
    std::array<Ref<Transform>, HumanBoneCount> Bones;
    bool HasBones = false, WasCreated = false;
    BodySolver Solver;
    TrackTargets Tracks;
    Pose Over;
    float OverWeight = 0;  // for one evaluation
    float Unposed = 0;     // s since the bones' last pose

    Event<> OnRootMotion;
    bool AppliesRootMotion = true, UsesRealTime = false;
    AnimatorCulling Culling = AnimatorCulling::AlwaysAnimate;
    Vector3 RootPosition{0}, DeltaPosition{0}, LastPosition{0};
    Quaternion RootRotation{1, 0, 0, 0};
    bool IsPlaced = false;  // LastPosition holds

    // For returning from a pose left by something else, such as a ragdoll: from there, in the world, to the clips'
    // pose.
    struct Return {
        BonePose From;
        Vector3 HipsAt{0};
        Quaternion Hips{1, 0, 0, 0};
        float Share = 1, Seconds = 0;
        bool IsNew = false;
        Vector3 Off{0};  // from the body to where the person is lying
        float YawOff = 0;
    } Back;
};

Animator::Animator() : _inside(std::make_unique<Inside>()) {}
Animator::~Animator() { AnimatorList::Remove(this); }

void Animator::OnCreated() {
    _inside->WasCreated = true;
    Run();
}

// Made when first needed: other components of the object may ask the animator before its OnCreated has run.
AnimatorRun* Animator::Run() const {
    if (_inside->Run == nullptr && !ControllerName.empty()) {
        const_cast<Animator*>(this)->SetController(&AnimatorController::Get(ControllerName));
    }
    return _inside->Run.get();
}

void Animator::ForgetMovement() { _inside->IsPlaced = false; }
void Animator::OnEnabled() {
    _inside->IsPlaced = false;
    AnimatorList::Add(this);
}

void Animator::OnDisabled() { AnimatorList::Remove(this); }

void Animator::SetController(const AnimatorController* controller) {
    if (controller == nullptr) ControllerName.clear();
    _inside->Controller = controller;
    _inside->FormerRun = std::move(_inside->Run);  // the old run may be what calls this
    if (controller != nullptr) _inside->Run = std::make_unique<AnimatorRun>(*this, *controller);
}

bool Animator::IsInitialised() const { return _inside->WasCreated && _inside->Run != nullptr; }

bool Animator::IsHuman() const { return Run() != nullptr && Run()->Graph().IsOfPerson; }

// ---- parameters ----

float Animator::GetFloat(int name) const {
    AnimatorRun* run = Run();
    int parameter = run == nullptr ? -1 : run->Graph().FindParameter(name);
    return parameter < 0 ? 0 : run->Value(parameter);
}

void Animator::SetFloat(int name, float value) {
    AnimatorRun* run = Run();
    int parameter = run == nullptr ? -1 : run->Graph().FindParameter(name);
    if (parameter >= 0) run->SetValue(parameter, value);
}

void Animator::SetFloat(int name, float target, float damping, float seconds) {
    float value = GetFloat(name);
    SetFloat(name, damping > 0 ? value + (target - value) * (1 - std::exp(-seconds / damping)) : target);
}

int Animator::GetInt(int name) const { return static_cast<int>(std::lround(GetFloat(name))); }
void Animator::SetInt(int name, int value) { SetFloat(name, static_cast<float>(value)); }
bool Animator::GetBool(int name) const { return GetFloat(name) != 0; }
void Animator::SetBool(int name, bool value) { SetFloat(name, value ? 1.0f : 0.0f); }
void Animator::SetTrigger(int name) { SetFloat(name, 1); }
void Animator::ResetTrigger(int name) { SetFloat(name, 0); }

std::span<const AnimatorParameter> Animator::Parameters() const {
    return Run() == nullptr ? std::span<const AnimatorParameter>{} : _inside->Controller->Parameters();
}

// ---- layers and states ----

int Animator::LayerCount() const { return Run() == nullptr ? 0 : static_cast<int>(Run()->Graph().Layers.size()); }

int Animator::LayerIndex(std::string_view name) const {
    for (int i = 0; i < LayerCount(); ++i) {
        if (_inside->Run->Graph().Layers[i].Name == name) return i;
    }
    return -1;
}

float Animator::LayerWeight(int layer) const {
    return layer < 0 || layer >= LayerCount() ? 0 : _inside->Run->Weight(layer);
}

void Animator::SetLayerWeight(int layer, float weight) {
    if (layer >= 0 && layer < LayerCount()) _inside->Run->SetWeight(layer, weight);
}

AnimatorState Animator::State(int layer) const {
    return layer < 0 || layer >= LayerCount() ? AnimatorState{} : _inside->Run->State(layer);
}

void Animator::Play(int state, int layer, float time) {
    if (layer >= 0 && layer < LayerCount()) _inside->Run->Play(state, layer, time);
}

void Animator::Restart() {
    for (int layer = 0; layer < LayerCount(); ++layer) {
        const AnimatorGraph::Layer& description = _inside->Run->Graph().Layers[layer];
        if (!description.States.empty()) _inside->Run->Play(description.States[0].Hash, layer, 0);
        _inside->Run->SetWeight(layer, description.Weight);
    }
    _inside->Back = {};
    _inside->IsPlaced = false;
}

std::span<const std::unique_ptr<StateBehaviour>> Animator::AllBehaviours() const {
    return Run() == nullptr ? std::span<const std::unique_ptr<StateBehaviour>>{} : Run()->Behaviours();
}

// ---- bones ----

Transform* Animator::Bone(HumanBone bone) const {
    if (!Object().IsActiveInHierarchy()) return nullptr;
    if (!IsHuman()) return nullptr;
    if (!_inside->HasBones) FindBones();
    return _inside->Bones[static_cast<std::size_t>(bone)].Get();
}

// Templates list the bones that carry something; the others are made here.
void Animator::FindBones() const {
    Inside& inside = *_inside;
    inside.Skeleton = &engine::Skeleton::Get(SkeletonName);
    for (HumanBone bone :
         {HumanBone::Hips, HumanBone::Spine, HumanBone::Chest, HumanBone::UpperChest, HumanBone::Neck, HumanBone::Head,
          HumanBone::LeftUpperArm, HumanBone::RightUpperArm, HumanBone::LeftLowerArm, HumanBone::RightLowerArm,
          HumanBone::LeftHand, HumanBone::RightHand, HumanBone::LeftUpperLeg, HumanBone::RightUpperLeg,
          HumanBone::LeftLowerLeg, HumanBone::RightLowerLeg, HumanBone::LeftFoot, HumanBone::RightFoot}) {
        std::optional<HumanBone> above = ParentOf(bone);
        Transform* parent = above ? inside.Bones[static_cast<std::size_t>(*above)].Get() : &GetTransform();
        Transform* found = parent->Find(NameOf(bone));
        if (found == nullptr) {
            SceneObject* made = SceneObject::Create(std::string(NameOf(bone)), parent);
            made->SetLayer(Object().Layer());
            found = &made->GetTransform();
        }
        found->SetLocalPose(inside.Skeleton->Offsets[static_cast<std::size_t>(bone)], Quaternion(1, 0, 0, 0));
        inside.Bones[static_cast<std::size_t>(bone)] = found;
    }
    inside.HasBones = true;
}

void Animator::Carry(Vector3 way) { _inside->Solver.Carry(way); }
void Animator::EaseTurn(float degrees) { _inside->Solver.EaseTurn(degrees * Pi / 180); }

void Animator::BlendFromBones(float seconds) {
    Inside& inside = *_inside;
    if (!inside.HasBones || inside.Bones[0] == nullptr) return;
    Inside::Return& back = inside.Back;
    for (int i = 0; i < HumanBoneCount; ++i) {
        Transform* bone = inside.Bones[i].Get();
        back.From.Turns[i] = bone == nullptr ? Quaternion(1, 0, 0, 0) : bone->LocalRotation();
        // A hard enough blow pulls limbs out of their joints, and clips only turn them.
        if (i > 0 && bone != nullptr) bone->SetLocalPosition(inside.Skeleton->Offsets[i]);
    }
    back.HipsAt = inside.Bones[0]->Position();
    back.Hips = inside.Bones[0]->Rotation();
    back.Seconds = seconds;
    back.Share = 0;
    back.IsNew = true;
}

// ---- root motion ----

bool Animator::AppliesRootMotion() const { return _inside->AppliesRootMotion; }
void Animator::SetAppliesRootMotion(bool on) { _inside->AppliesRootMotion = on; }
Event<>& Animator::OnRootMotion() { return _inside->OnRootMotion; }
Vector3 Animator::RootPosition() const { return _inside->RootPosition; }
Vector3 Animator::DeltaPosition() const { return _inside->DeltaPosition; }
Quaternion Animator::RootRotation() const { return _inside->RootRotation; }

void Animator::ShowOver(const Pose& pose, float weight) {
    _inside->Over = pose;
    _inside->OverWeight = weight;
}

void Animator::SetUnscaledTime(bool on) { _inside->UsesRealTime = on; }
AnimatorCulling Animator::Culling() const { return _inside->Culling; }
void Animator::SetCulling(AnimatorCulling culling) { _inside->Culling = culling; }

// ---- evaluation ----

void Animator::Evaluate(float seconds) {
    Inside& inside = *_inside;
    if (!Object().IsActiveInHierarchy()) return;
    if (inside.Run == nullptr) {
        if (inside.OverWeight > 0) WritePose(seconds);
        return;
    }
    Transform& transform = GetTransform();
    Vector3 at = transform.Position();
    Quaternion turn = transform.Rotation();

    Vector3 velocity{0};
    Vector3 moved = at - inside.LastPosition;
    if (inside.IsPlaced && glm::length(moved) > FarthestStep) inside.IsPlaced = false;
    if (!inside.IsPlaced) inside.Solver.Reset();
    if (inside.IsPlaced && seconds > 0) {
        velocity = glm::conjugate(turn) * (Vector3(moved.x, 0, moved.z) / seconds);
        float speed = glm::length(velocity);
        if (speed > FastestBody) velocity *= FastestBody / speed;
    }
    inside.IsPlaced = true;
    if (seconds > 0) inside.LastPosition = at;

    AnimatorRun* run = inside.Run.get();
    run->Advance(seconds, velocity);
    if (inside.Run.get() != run) return;  // a behaviour gave it a new controller

    inside.DeltaPosition = inside.AppliesRootMotion ? turn * inside.Run->RootVelocity() * seconds : Vector3{0};
    inside.RootPosition = at + inside.DeltaPosition;
    inside.RootRotation = turn;
    if (seconds > 0 && inside.AppliesRootMotion) inside.OnRootMotion();

    if (inside.Run == nullptr || !Object().IsActiveInHierarchy()) return;  // a listener may have switched it off
    if (inside.Run->LandedAfter() >= 0) inside.Solver.Land(inside.Run->LandedAfter());
    // The bones of people far away and out of sight move in every third frame only.
    inside.Unposed += seconds;
    const bool isItsTurn = static_cast<unsigned>(Clock::Frame() + InstanceId()) % 3 == 0;
    if (IsHuman() && (isItsTurn || inside.OverWeight > 0 || AnimatorList::MayBeSeen(at))) {
        WritePose(std::exchange(inside.Unposed, 0.0f));
    }
    WriteTracks();
}

void Animator::WritePose(float seconds) {
    Inside& inside = *_inside;
    AnimatorRun* run = inside.Run.get();
    if (inside.Back.IsNew && run != nullptr) run->EndFades();  // the return from a foreign pose is a fade itself
    Pose pose;
    bool hasPose = run != nullptr && run->FindPose(pose);
    if (float weight = std::exchange(inside.OverWeight, 0.0f); weight > 0) {
        if (hasPose) {
            Blend(pose, inside.Over, weight);
        } else {
            pose = inside.Over;
        }
    } else if (!hasPose) {
        return;
    }
    if (!inside.HasBones) FindBones();
    Transform& transform = GetTransform();
    // From far away nobody sees how a foot rests on a step, and each search for the ground costs two rays.
    constexpr float FeetSeen = 20;  // m
    const Camera* camera = Camera::Main();
    const bool isNear =
        camera == nullptr || glm::distance(camera->GetTransform().Position(), transform.Position()) < FeetSeen;
    BodySolver::Place place{transform.Position(), transform.Rotation(), transform.WorldScale().y,
                            run == nullptr || run->IsOnGround(), isNear ? &GroundAt : nullptr};
    BonePose bones;
    inside.Solver.Solve(*inside.Skeleton, pose, place, run == nullptr ? 0 : run->Lean(), seconds, bones);

    if (Inside::Return& back = inside.Back; back.Share < 1) {
        // A person gets up from where his hips are, turned as they are, and meanwhile moves to where his body is.
        Quaternion hips = place.Turn * bones.Turns[0];
        Vector3 hipsAt = place.At + place.Turn * bones.HipsAt * place.Scale;
        if (std::exchange(back.IsNew, false)) {
            back.YawOff = YawOf(back.Hips * Vector3(0, 1, 0)) - YawOf(hips * Vector3(0, 1, 0));
            back.YawOff = std::remainder(back.YawOff, 6.2831853f);
            back.Off = back.HipsAt - hipsAt;
            back.Off.y = 0;
        }
        back.Share = std::min(1.0f, back.Share + (back.Seconds > 0 ? seconds / back.Seconds : 1.0f));
        float rest = 1 - SmoothStep(0, 1, back.Share), early = 1 - SmoothStep(0, 1, std::min(1.0f, back.Share * 4));
        float yaw = back.YawOff * rest / 2;
        Quaternion turn(std::cos(yaw), 0, std::sin(yaw), 0);
        Vector3 wanted = hipsAt + back.Off * rest;
        hips = Between(turn * hips, back.Hips, early);
        wanted += (back.HipsAt - wanted) * early;
        bones.Turns[0] = glm::conjugate(place.Turn) * hips;
        bones.HipsAt = glm::conjugate(place.Turn) * (wanted - place.At) / place.Scale;
        for (int i = 1; i < HumanBoneCount; ++i) bones.Turns[i] = Between(bones.Turns[i], back.From.Turns[i], early);
        inside.Solver.Reset();
    }
    if (Transform* hips = inside.Bones[0].Get()) hips->SetLocalPose(bones.HipsAt, bones.Turns[0]);
    for (int i = 1; i < HumanBoneCount; ++i) {
        if (Transform* bone = inside.Bones[i].Get()) bone->SetLocalRotation(bones.Turns[i]);
    }
}

void Animator::WriteTracks() {
    _inside->Run->ForEachTracked(
        [this](const AnimationClip& clip, float time) { _inside->Tracks.Apply(clip, Object(), time); });
}

void AnimatorList::EvaluateAll() {
    std::vector<Animator*>& all = All();
    Views.clear();
    for (const Camera* camera : Camera::All()) Views.emplace_back(camera->ViewProjection().data());
    for (std::size_t i = 0; i < all.size(); ++i) {  // may grow meanwhile: new ones are evaluated too
        if (all[i] == nullptr) continue;
        try {
            all[i]->Evaluate(all[i]->_inside->UsesRealTime ? Clock::RealDelta() : Clock::Delta());
        } catch (...) {
            Log::Exception(std::current_exception(), "animator");
        }
    }
    std::erase(all, nullptr);
}

namespace {

const FrameHook evaluate{FramePhase::Animation, &AnimatorList::EvaluateAll};

}  // namespace

DESCRIBE(Animator, ControllerName, SkeletonName)

}  // namespace engine
