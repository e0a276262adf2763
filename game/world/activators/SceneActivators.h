#pragma once
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace engine {
class Renderer;
class TimelinePlayer;
}  // namespace engine

namespace game {
using namespace engine;

class IGameFeaturesConfiguration;
class INeedInitializeManager;

/// Objects that only exist while a renderer is visible to a camera.
class OnScreenGameObjectActivator : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override { _disposable.Clear(); }

private:
    void SetObjectsActive(bool isActive);

    Renderer* renderer = nullptr;
    std::vector<Ref<SceneObject>> gameObjects;
    Subscriptions _disposable;

    DESCRIBED(OnScreenGameObjectActivator)
};

/// A timeline that pauses while nobody can see what it moves.
class TimelinePlayableActivator : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override { _disposable.Clear(); }

private:
    void OnChangeVisibility();
    bool IsAnyVisible() const;

    Ref<TimelinePlayer> playableDirector;  // if missing, that of its object
    std::vector<Ref<Renderer>> renderersForPlay;
    bool _isVisible = false;
    Subscriptions _disposable;

    DESCRIBED(TimelinePlayableActivator)
};

class IRemoteFeatureDeactivator {
public:
    virtual ~IRemoteFeatureDeactivator() = default;
    virtual const std::string& FeatureKey() const = 0;
};
/// Components that can be switched off by a remote setting.
class RemoteFeatureDeactivatorController : public Component, public IRemoteFeatureDeactivator {
public:
    void Construct(IGameFeaturesConfiguration* gameFeaturesConfiguration,
                   INeedInitializeManager* needInitializeManager);
    const std::string& FeatureKey() const override { return _featureKey; }

private:
    void Initialize();

    std::string _featureKey;
    std::vector<Ref<Component>> componentsToDisable;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration = nullptr;
    Subscription _initialization;

    DESCRIBED(RemoteFeatureDeactivatorController)
};

}  // namespace game
