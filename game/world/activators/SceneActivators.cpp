/*
 * Three components that switch other things in a scene. Two follow the visibility of renderers:
 * they subscribe when enabled, apply the present state at once and drop the subscriptions when
 * disabled. The third acts once, as soon as the initialisation is complete, and compares its key
 * with the list of disabled features.
 */
#include "game/world/activators/SceneActivators.h"

#include <algorithm>

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/TimelinePlayer.h"
#include "game/common/INeedInitializeManager.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"

namespace game {

DESCRIBE(OnScreenGameObjectActivator, renderer, gameObjects)
DESCRIBE(TimelinePlayableActivator, playableDirector, renderersForPlay)
DESCRIBE(RemoteFeatureDeactivatorController, _featureKey, componentsToDisable)

// ---- objects

void OnScreenGameObjectActivator::OnEnabled() {
    _disposable.Add(renderer->OnBecameVisible().Subscribe({this, [this] { SetObjectsActive(true); }}));
    _disposable.Add(renderer->OnBecameInvisible().Subscribe({this, [this] { SetObjectsActive(false); }}));
    // The events tell only of changes, so the state at this moment has to be applied by hand.
    SetObjectsActive(renderer->IsVisible());
}
void OnScreenGameObjectActivator::SetObjectsActive(bool isActive) {
    for (const Ref<SceneObject>& object : gameObjects) {
        if (object) object->SetActive(isActive);
    }
}

// ---- timelines

void TimelinePlayableActivator::OnEnabled() {
    if (!playableDirector) playableDirector = Object().Get<TimelinePlayer>();
    // Without renderers nothing could ever wake the timeline again, so it is left alone.
    if (!playableDirector || renderersForPlay.empty()) return;
    for (const Ref<Renderer>& renderer : renderersForPlay) {
        _disposable.Add(renderer->OnBecameVisible().Subscribe({this, &TimelinePlayableActivator::OnChangeVisibility}));
        _disposable.Add(
            renderer->OnBecameInvisible().Subscribe({this, &TimelinePlayableActivator::OnChangeVisibility}));
    }
    _isVisible = IsAnyVisible();
    // Only pauses: if something is visible already, the player keeps whatever state it has.
    if (!_isVisible) playableDirector->Pause();
}
bool TimelinePlayableActivator::IsAnyVisible() const {
    return std::ranges::any_of(renderersForPlay,
                               [](const Ref<Renderer>& renderer) { return renderer && renderer->IsVisible(); });
}
void TimelinePlayableActivator::OnChangeVisibility() {
    // All renderers are asked again, since one going out of sight must not pause the timeline
    // while another is still visible. With two visible, the first to leave changes nothing and the
    // second pauses.
    const bool isVisible = IsAnyVisible();
    if (isVisible == _isVisible || !playableDirector) return;
    _isVisible = isVisible;
    if (isVisible) {
        playableDirector->Play();
    } else {
        playableDirector->Pause();
    }
}

// ---- features

void RemoteFeatureDeactivatorController::Construct(IGameFeaturesConfiguration* gameFeaturesConfiguration,
                                                   INeedInitializeManager* needInitializeManager) {
    _gameFeaturesConfiguration = gameFeaturesConfiguration;
    // If the initialisation is already over, waiting for its event could mean waiting forever, so
    // the work is done directly.
    if (needInitializeManager->IsInitialized()) return Initialize();
    _initialization =
        needInitializeManager->OnInitialize().Subscribe({this, &RemoteFeatureDeactivatorController::Initialize});
}
void RemoteFeatureDeactivatorController::Initialize() {
    // One run is enough, so a later event must not reach this again.
    _initialization.End();
    const std::vector<std::string>& disabled = _gameFeaturesConfiguration->DisabledFeatures();
    const bool isDisabled = std::ranges::find(disabled, _featureKey) != disabled.end();
    for (const Ref<Component>& component : componentsToDisable) {
        // Works both ways: a key that is not in the list switches the components on, even if the
        // scene had them off.
        if (component) component->SetEnabled(!isDisabled);
    }
}

}  // namespace game
