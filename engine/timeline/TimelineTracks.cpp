#include "engine/timeline/TimelineTracks.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/AnimatedProperty.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/TrackTargets.h"
#include "engine/base/Errors.h"
#include "engine/camera/RigCamera.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(PoseTrack::Key, Time, Position, Turn, LookAt, FieldOfView, IsCut)
DESCRIBE_DERIVED(PoseTrack, TimelineTrack, Keys)
DESCRIBE(AnimationTrack::Part, Clip, Start, Length, From, Fade, Speed)
DESCRIBE_DERIVED(AnimationTrack, TimelineTrack, Parts)
DESCRIBE_DERIVED(ActivationTrack, TimelineTrack, Spans)
DESCRIBE(PropertyTrack::Key, Time, Value)
DESCRIBE_DERIVED(PropertyTrack, TimelineTrack, Path, Property, Keys)

// ---- places

void PoseTrack::AfterLoad() {
    for (const Key& key : Keys) {
        if (_shots.empty() || key.IsCut) _shots.push_back({.Start = key.Time});
        _shots.back().Position.Keys.push_back({key.Time, key.Position});
        _shots.back().Turn.Keys.push_back({key.Time, key.Turn});
        if (key.LookAt) _shots.back().LookAt.Keys.push_back({key.Time, *key.LookAt});
        _shots.back().FieldOfView.Keys.push_back({key.Time, Vector3(key.FieldOfView)});
    }
    for (Shot& shot : _shots) {
        if (!shot.LookAt.Keys.empty() && shot.LookAt.Keys.size() != shot.Position.Keys.size()) {
            throw ArgumentError("Either all keys of a shot have LookAt or none: " + Name);
        }
        for (KeyCurve* curve : {&shot.Position, &shot.Turn, &shot.LookAt, &shot.FieldOfView}) curve->FindSlopes(false);
    }
}

void PoseTrack::Show(SceneObject& object, const Transform& origin, float time) const {
    if (_shots.empty()) return;
    auto next = std::upper_bound(_shots.begin() + 1, _shots.end(), time,
                                 [](float t, const Shot& shot) { return t < shot.Start; });
    const Shot& shot = next[-1];
    const Vector3 position = shot.Position.At(time);
    const Quaternion turn =
        shot.LookAt.Keys.empty() ? FromEuler(shot.Turn.At(time)) : LookRotation(shot.LookAt.At(time) - position);
    object.GetTransform().SetPose(origin.ToWorld(position), origin.Rotation() * turn);
    if (auto* body = object.Get<RigidBody>(); body != nullptr && !body->IsKinematic()) {
        constexpr float Moment = 0.02f;  // s
        body->SetVelocity(origin.Rotation() * ((shot.Position.At(time + Moment) - position) / Moment));
        body->SetAngularVelocity(Vector3{0});
    }
    float fieldOfView = shot.FieldOfView.At(time).x;
    if (fieldOfView <= 0) return;
    if (auto* camera = object.Get<Camera>()) camera->FieldOfView = fieldOfView;
    if (auto* camera = object.Get<RigCamera>()) camera->FieldOfView = fieldOfView;
}

// ---- clips

void AnimationTrack::AfterLoad() {
    for (Part& part : Parts) {
        _clips.push_back(&AnimationClip::Get(part.Clip));
        if (!(part.Speed > 0)) throw ArgumentOutOfRangeError("The speed of " + part.Clip + " must be above 0");
        if (part.Length <= 0) part.Length = (_clips.back()->Length() - part.From) / part.Speed;
    }
}

float AnimationTrack::Length() const {
    float length = 0;
    for (const Part& part : Parts) length = std::max(length, part.Start + part.Length);
    return length;
}

TimelineTarget AnimationTrack::Choose(SceneObject& object) const { return object.GetOrAdd<Animator>(); }

void AnimationTrack::Show(SceneObject& object, const Transform&, float time) const {
    Pose pose;
    float weight = 0;
    for (std::size_t i = 0; i < Parts.size(); ++i) {
        const Part& part = Parts[i];
        const AnimationClip& clip = *_clips[i];
        float end = part.Start + part.Length;
        if (time < part.Start || time > end) continue;
        float place = (part.From + (time - part.Start) * part.Speed) / clip.Length();
        place = clip.Loops() ? place - std::floor(place) : std::min(place, 1.0f);
        TrackTargets().Apply(clip, object, place);
        if (!clip.IsOfPerson()) continue;

        float share = part.Fade > 0 ? std::min(1.0f, (time - part.Start) / part.Fade) : 1;
        bool isFollowed = i + 1 < Parts.size() && Parts[i + 1].Start <= end;
        if (!isFollowed && part.Fade > 0) share = std::min(share, (end - time) / part.Fade);
        Pose now;
        clip.Sample(place, now);
        if (weight > 0) {
            Blend(pose, now, share);
        } else {
            pose = now;
        }
        weight += (1 - weight) * share;
    }
    if (auto* animator = object.Get<Animator>(); animator != nullptr && weight > 0) animator->ShowOver(pose, weight);
}

// ---- on and off

void ActivationTrack::Show(SceneObject& object, const Transform&, float time) const {
    object.SetActive(
        std::any_of(Spans.begin(), Spans.end(), [time](Vector2 span) { return time >= span.x && time < span.y; }));
}

// ---- the rest

void PropertyTrack::AfterLoad() {
    _property = AnimatedProperty::Find(Property);
    if (_property == nullptr) throw ArgumentError("There is no property " + Property);
    for (const Key& key : Keys) _values.Keys.push_back({key.Time, key.Value});
    _values.FindSlopes(false);
}

void PropertyTrack::Show(SceneObject& object, const Transform&, float time) const {
    Transform* node = Path.empty() ? &object.GetTransform() : object.GetTransform().Find(Path);
    if (node != nullptr && !Keys.empty()) _property->Set(node->Object(), _values.At(time));
}

}  // namespace engine
