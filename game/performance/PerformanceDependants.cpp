/*
 * Adapts levels of detail, sounds and objects to the quality level. Both base classes subscribe to
 * settings updates in Construct and apply the current settings at once. The level of detail
 * classes act one way: the first level is removed once and is not brought back when the quality
 * rises. The others evaluate CanBeEnabled on each update and can switch on and off repeatedly.
 * Audio sources also react to the player entering or leaving a trigger.
 */
#include "game/performance/PerformanceDependants.h"

#include <algorithm>
#include <utility>

#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/render/LodGroup.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/units/UnitLayerUtility.h"

namespace game {

DESCRIBE(AbstractPerformanceDependantLod, _minimalQualityLevel)
DESCRIBE_DERIVED(PerformanceDependantLod, AbstractPerformanceDependantLod)
DESCRIBE_DERIVED(PerformanceDependantLodStatic, AbstractPerformanceDependantLod, _lodGroups)
DESCRIBE(AbstractPerformanceDependant, _minimalQualityLevel)
DESCRIBE_DERIVED(PerformanceDependantAudioSource, AbstractPerformanceDependant, _audioSource)
DESCRIBE_DERIVED(PerformanceDependantGameObject, AbstractPerformanceDependant, _gameObject, _gameObjectLODGroup)

// ---- levels of detail

void AbstractPerformanceDependantLod::Construct(IPerformanceService* performanceService,
                                                IGameFeaturesConfiguration* gameFeaturesConfiguration) {
    // The service doubles as the mark of a finished setup. A second call keeps the first
    // subscription and does not apply the settings again.
    if (_performanceService != nullptr) return;  // reused from the pool
    _performanceService = performanceService;
    _gameFeaturesConfiguration = gameFeaturesConfiguration;
    _settingsUpdates =
        _performanceService->OnSettingsUpdated().Subscribe({this, &AbstractPerformanceDependantLod::TryDisableLod0});
    TryDisableLod0(_performanceService->CurrentPerformanceSettings());
}

bool AbstractPerformanceDependantLod::CanLod0BeRemoved() const {
    return _performanceService != nullptr && !_isLod0Disabled &&
           _gameFeaturesConfiguration->IsLod0RemovedForLowQuality();
}
void AbstractPerformanceDependantLod::TryDisableLod0(const PerformanceSettingsData& settings) {
    // Removal happens at or below the minimal level: if that has the value 1, an engine level of 2
    // returns here, while 1 or 0 goes on.
    if (!CanLod0BeRemoved() || static_cast<int>(_minimalQualityLevel) < settings.EngineQualityLevel) return;
    DisableLod0();
    // Set even if the derived class left its group alone, so the removal is tried only once.
    _isLod0Disabled = true;
}
void AbstractPerformanceDependantLod::DisableLod0(LodGroup& group) {
    std::vector<LodGroup::Level> levels(group.Levels().begin(), group.Levels().end());
    if (levels.empty()) return;
    // Copied before the erase, since its renderers are still needed at the end.
    const LodGroup::Level removed = levels.front();
    levels.erase(levels.begin());
    // Holds its own copy of the remaining levels, because the list is moved into the group before
    // this is called.
    const auto isStillShown = [levels](const Ref<Renderer>& renderer) {  // wheels, for example, are part of every level
        return std::ranges::any_of(levels, [&](const LodGroup::Level& level) {
            return std::ranges::find(level.Renderers, renderer) != level.Renderers.end();
        });
    };
    group.SetLevels(std::move(levels));
    group.RecalculateBounds();
    for (const Ref<Renderer>& renderer : removed.Renderers) {
        // A renderer that no remaining level uses is no longer managed by the group, so it is
        // switched off by hand.
        if (renderer && !isStillShown(renderer)) renderer->SetEnabled(false);
    }
}

void PerformanceDependantLod::Prepare(SceneObject& object, IPerformanceService* performanceService,
                                      IGameFeaturesConfiguration* gameFeaturesConfiguration) {
    auto* lod = object.Get<PerformanceDependantLod>();
    if (lod == nullptr) lod = object.Add<PerformanceDependantLod>();
    lod->Construct(performanceService, gameFeaturesConfiguration);
}
void PerformanceDependantLod::DisableLod0() {
    // A group of 3 levels is reduced to 2, and one of 2 is left untouched.
    constexpr std::size_t Fewest = 3;  // levels, so that there is still a choice
    auto* group = Object().GetInChildren<LodGroup>(true);
    if (group != nullptr && group->Levels().size() >= Fewest) AbstractPerformanceDependantLod::DisableLod0(*group);
}
void PerformanceDependantLodStatic::DisableLod0() {
    // Handles every listed group and, unlike the variant above, asks for no minimum number of
    // levels.
    for (const Ref<LodGroup>& group : _lodGroups) {
        if (group) AbstractPerformanceDependantLod::DisableLod0(*group);
    }
}

// ---- sounds and objects

void AbstractPerformanceDependant::Construct(IPerformanceService* performanceService) {
    // Must be set before Apply, as CanBeEnabled is false without a service.
    _performanceService = performanceService;
    _settingsUpdates =
        _performanceService->OnSettingsUpdated().Subscribe({this, &AbstractPerformanceDependant::OnSettingsUpdated});
    Apply();
}
void AbstractPerformanceDependant::SetMinimalQualityLevel(QualityLevel level) {
    _minimalQualityLevel = level;
    // Before Construct the level is only stored; Construct then applies it.
    if (_performanceService != nullptr) Apply();
}
bool AbstractPerformanceDependant::CanBeEnabled() const {
    // Relies on the QualityLevel values rising from worst to best.
    return _performanceService != nullptr && _performanceService->CurrentQualityLevel() >= _minimalQualityLevel;
}

namespace {

bool IsPlayer(const Collider& other) {
    // Both the layer and the tag must match, so other units in the trigger are ignored.
    return other.Object().Layer() == UnitLayerUtility::UnitLayer && other.Object().Tag() == "Player";
}

}  // namespace

void PerformanceDependantAudioSource::Apply() {
    if (!_audioSource) _audioSource = Object().Get<AudioSource>();
    // A blend of 0.2 plays whenever the quality allows it. From 0.5 on the source is switched off
    // here and waits for the player to enter the trigger.
    _audioSource->SetEnabled(CanAudioSourceBeEnabled() && _audioSource->SpatialBlend < 0.5f);
}
void PerformanceDependantAudioSource::OnTriggerEntered(Collider& /*own*/, Collider& other) {
    // The blend is not checked here: the player's arrival switches on any source that the quality
    // allows.
    if (IsPlayer(other)) _audioSource->SetEnabled(CanAudioSourceBeEnabled());
}
void PerformanceDependantAudioSource::OnTriggerLeft(Collider& /*own*/, Collider& other) {
    if (IsPlayer(other)) _audioSource->SetEnabled(false);
}

void PerformanceDependantGameObject::Apply() {
    // The group is optional, the object is not. Both get the same state.
    if (_gameObjectLODGroup) _gameObjectLODGroup->SetEnabled(CanGameObjectBeEnabled());
    _gameObject->SetActive(CanGameObjectBeEnabled());
}

}  // namespace game
