#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/scene/Component.h"
#include "game/metagame/core/QualityLevel.h"

namespace engine {
class AudioSource;
class LodGroup;
class SceneObject;
}  // namespace engine

namespace game {
using namespace engine;

class IGameFeaturesConfiguration;
class IPerformanceService;
struct PerformanceSettingsData;

/// Removes the most detailed level of its object for good once the quality is low enough.
class AbstractPerformanceDependantLod : public Component {
public:
    void Construct(IPerformanceService* performanceService, IGameFeaturesConfiguration* gameFeaturesConfiguration);
    bool CanLod0BeRemoved() const;

protected:
    virtual void DisableLod0() = 0;
    static void DisableLod0(LodGroup& group);

private:
    void TryDisableLod0(const PerformanceSettingsData& settings);

    QualityLevel _minimalQualityLevel = QualityLevel::Low;
    IPerformanceService* _performanceService = nullptr;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration = nullptr;
    bool _isLod0Disabled = false;
    Subscription _settingsUpdates;

    DESCRIBED(AbstractPerformanceDependantLod)
};

/// Adapts the levels of detail of a car or a person to the quality level.
class PerformanceDependantLod : public AbstractPerformanceDependantLod {
public:
    /// Uses the object's own component, or adds a new one.
    static void Prepare(SceneObject& object, IPerformanceService* performanceService,
                        IGameFeaturesConfiguration* gameFeaturesConfiguration);

protected:
    void DisableLod0() override;

private:
    DESCRIBED(PerformanceDependantLod)
};

/// Adapts the levels of detail of fixed scenery to the quality level.
class PerformanceDependantLodStatic : public AbstractPerformanceDependantLod {
protected:
    void DisableLod0() override;

private:
    std::vector<Ref<LodGroup>> _lodGroups;
    DESCRIBED(PerformanceDependantLodStatic)
};

/// Switches something on only while the quality is high enough.
class AbstractPerformanceDependant : public Component {
public:
    void Construct(IPerformanceService* performanceService);
    void SetMinimalQualityLevel(QualityLevel level);

protected:
    bool CanBeEnabled() const;
    virtual void Apply() = 0;

private:
    void OnSettingsUpdated(const PerformanceSettingsData&) { Apply(); }

    QualityLevel _minimalQualityLevel = QualityLevel::ExtraLow;
    IPerformanceService* _performanceService = nullptr;
    Subscription _settingsUpdates;

    DESCRIBED(AbstractPerformanceDependant)
};

/// A sound in space that is only played while the player is in the trigger next to it.
class PerformanceDependantAudioSource : public AbstractPerformanceDependant {
public:
    bool CanAudioSourceBeEnabled() const { return CanBeEnabled(); }

protected:
    void Apply() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    Ref<AudioSource> _audioSource;  // if missing, the one next to it is used
    DESCRIBED(PerformanceDependantAudioSource)
};

class PerformanceDependantGameObject : public AbstractPerformanceDependant {
public:
    bool CanGameObjectBeEnabled() const { return CanBeEnabled(); }

protected:
    void Apply() override;

private:
    Ref<SceneObject> _gameObject;
    Ref<LodGroup> _gameObjectLODGroup;  // may be missing
    DESCRIBED(PerformanceDependantGameObject)
};

}  // namespace game
