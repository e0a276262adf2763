#include "game/activities/cutscenes/SequentialCutscene.h"

#include <algorithm>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <utility>

#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/TimelineTracks.h"
#include "game/activities/missions/AllOf.h"

namespace game {

DESCRIBE(CutsceneRebindBundle, Director, Rebinders)
DESCRIBE(SequentialCutscene, setActiveInPlaying, director, rebindBundleSet)

namespace {

void AddTo(SceneGround& ground, const PoseTrack& track, const Transform& origin) {
    const PoseTrack::Key* last = nullptr;
    for (const PoseTrack::Key& key : track.Keys) {
        const Vector3 place = origin.ToWorld(key.Position);
        if (key.FieldOfView > 0) {             // it is a camera
            constexpr Vector3 Ahead{0, 0, 5};  // m
            const Vector3 target = key.LookAt.value_or(key.Position + FromEuler(key.Turn) * Ahead);
            ground.AddView(place, origin.ToWorld(target), key.FieldOfView);
        } else {
            ground.AddActor(last == nullptr || key.IsCut ? place : origin.ToWorld(last->Position), place);
        }
        last = &key;
    }
}

/// The cutscenes already seen. If the player retries, he only gets the end, during which the countdown runs.
std::set<std::string, std::less<>> s_seen;
bool IsKnown(const Timeline& course) { return s_seen.contains(Assets::NameOf(&course)); }
float StartOf(const Timeline& course) {
    constexpr float End = 3;  // s
    return IsKnown(course) ? std::max(course.Length - End, 0.0f) : 0;
}

}  // namespace

void SequentialCutscene::OnCreated() {
    if (setActiveInPlaying) Object().SetActive(false);
}

SceneGround SequentialCutscene::Ground() const {
    SceneGround ground;
    for (const auto& track : director->Course->Tracks) {
        const auto* way = dynamic_cast<const PoseTrack*>(track.get());
        if (way != nullptr) AddTo(ground, *way, director->GetTransform());
    }
    return ground;
}

float SequentialCutscene::Duration() const {
    return director->Duration() - _start.value_or(StartOf(*director->Course));
}

bool SequentialCutscene::IsSeen() const { return IsKnown(*director->Course); }

void SequentialCutscene::Prepare(IObjectResolver& container) {
    for (const CutsceneRebindBundle& bundle : rebindBundleSet) {
        for (const auto& rebinder : bundle.Rebinders) rebinder->Prepare(container);
    }
    _start = StartOf(*director->Course);
    const std::string_view name = Assets::NameOf(director->Course);
    if (!name.empty()) s_seen.emplace(name);
    _stops = director->OnStopped().Subscribe({this, &SequentialCutscene::Complete});
}

void SequentialCutscene::Rebind() {
    _rebound.clear();
    _isCompleted = false;
    for (const CutsceneRebindBundle& bundle : rebindBundleSet) {
        for (const auto& rebinder : bundle.Rebinders) {
            rebinder->Rebind(*bundle.Director);
            _rebound.push_back(rebinder.get());
        }
    }
}

void SequentialCutscene::Play() {
    if (setActiveInPlaying) Object().SetActive(true);
    director->SetTime(_start.value_or(0));
    director->Play();
}

void SequentialCutscene::Resume(IObjectResolver& container) const {
    for (const CutsceneRebindBundle& bundle : rebindBundleSet) {
        for (const auto& rebinder : bundle.Rebinders) rebinder->Resume(container);
    }
}

void SequentialCutscene::Complete() {
    if (std::exchange(_isCompleted, true)) return;
    AllOf all;
    for (ICutsceneRebinder* rebinder : std::exchange(_rebound, {})) all.Do([&] { rebinder->Complete(); });
    _onComplete();
    if (setActiveInPlaying) Object().SetActive(false);
    all.ThrowFirst();
}

void SequentialCutscene::Stop() {
    _stops.End();
    if (director->IsPlaying()) {  // skipped: everyone stands where the end would have put him
        director->SetTime(director->Duration());
        director->Show();
    }
    director->Stop();
    Complete();
}

}  // namespace game
