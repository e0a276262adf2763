#include "game/activities/cutscenes/SequentialCutscene.h"

#include <utility>

#include "engine/scene/SceneObject.h"
#include "game/activities/missions/AllOf.h"

namespace game {

DESCRIBE(CutsceneRebindBundle, Director, Rebinders)
DESCRIBE(SequentialCutscene, setActiveInPlaying, director, rebindBundleSet)

void SequentialCutscene::OnCreated() {
    if (setActiveInPlaying) Object().SetActive(false);
}

void SequentialCutscene::Prepare(IObjectResolver& container) {
    for (const CutsceneRebindBundle& bundle : rebindBundleSet) {
        for (const auto& rebinder : bundle.Rebinders) rebinder->Prepare(container);
    }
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
    director->Play();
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
    director->Stop();
    Complete();
}

}  // namespace game
