#pragma once
#include <memory>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/start/ConfigData.h"

namespace engine {
class ContainerBuilder;
}

namespace game {

/// Builds the whole game, on an object of the first scene that lives until the program ends.
class RootLifetimeScope : public Component {
public:
    bool BuildLoadRemoteData = false;  // false: the game never fetches remote values

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Configure(ContainerBuilder& builder);

    ConfigData _configData;
    std::unique_ptr<IObjectResolver> _container;
    DESCRIBED(RootLifetimeScope)
};

}  // namespace game
