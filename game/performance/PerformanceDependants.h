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

/// Takes the most detailed level away from what it belongs to, for good, once the picture is this plain.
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

/// Sets the level of detail of a car or a person by the quality level.
class PerformanceDependantLod : public AbstractPerformanceDependantLod {
public:
    /// The one that the object has, or a new one.
    static void Prepare(SceneObject& object, IPerformanceService* performanceService,
                        IGameFeaturesConfiguration* gameFeaturesConfiguration);

protected:
    void DisableLod0() override;

private:
    DESCRIBED(PerformanceDependantLod)
};

/// Sets the level of detail of things that stand in the scene by the quality level.
class PerformanceDependantLodStatic : public AbstractPerformanceDependantLod {
protected:
    void DisableLod0() override;

private:
    std::vector<Ref<LodGroup>> _lodGroups;
    DESCRIBED(PerformanceDependantLodStatic)
};

/// Runs something only while the picture is good enough.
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

/// A sound in space is heard only while the player is in the trigger beside it.
class PerformanceDependantAudioSource : public AbstractPerformanceDependant {
public:
    bool CanAudioSourceBeEnabled() const { return CanBeEnabled(); }

protected:
    void Apply() override;
    void OnTriggerEntered(Collider& own, Collider& other) override;
    void OnTriggerLeft(Collider& own, Collider& other) override;

private:
    Ref<AudioSource> _audioSource;  // left out: the one beside it
    DESCRIBED(PerformanceDependantAudioSource)
};

class PerformanceDependantGameObject : public AbstractPerformanceDependant {
public:
    bool CanGameObjectBeEnabled() const { return CanBeEnabled(); }

protected:
    void Apply() override;

private:
    Ref<SceneObject> _gameObject;
    Ref<LodGroup> _gameObjectLODGroup;  // may be absent
    DESCRIBED(PerformanceDependantGameObject)
};

}  // namespace game
