#pragma once
#include "engine/container/Implements.h"
#include "engine/container/ObjectResolver.h"
#include "game/common/scene/ISceneLoader.h"

namespace game {

class SignalBus;

/// Loads and removes all the game's levels.
class SceneLoader final : public Implements<ISceneLoader> {
public:
    SceneLoader(SignalBus* signalBus, IObjectResolver* objectResolver)
        : _signalBus(signalBus), _objectResolver(objectResolver) {}
    Task<> Load(std::string name, bool reloadCurrentScene) override;
    Task<std::vector<Ref<SceneObject>>> LoadAdditive(std::string name, bool injectDependencies) override;
    Task<> Unload(std::string name) override;

private:
    SignalBus* _signalBus;
    IObjectResolver* _objectResolver;
};

}  // namespace game
