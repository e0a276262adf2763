#include <algorithm>
#include <map>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"
#include "engine/scene/SceneObject.h"
#include "game/common/Binding.h"
#include "game/common/scene/IGameObjectRegistry.h"

namespace game {
namespace {

class GameObjectRegistry final : public Implements<IGameObjectRegistry> {
public:
    void RegisterGameObject(const std::string& gameObjectTag, SceneObject* gameObject) override {
        _gameObjects[gameObjectTag].push_back(gameObject);
    }
    void UnregisterGameObject(const std::string& gameObjectTag, SceneObject* gameObject) override {
        const auto found = _gameObjects.find(gameObjectTag);
        if (found == _gameObjects.end()) return;
        const auto at = std::ranges::find(found->second, gameObject);
        if (at != found->second.end()) found->second.erase(at);
    }
    const std::vector<SceneObject*>& FindGameObjects(const std::string& gameObjectTag) override {
        static const std::vector<SceneObject*> s_none;
        const auto found = _gameObjects.find(gameObjectTag);
        return found == _gameObjects.end() ? s_none : found->second;
    }

private:
    std::map<std::string, std::vector<SceneObject*>> _gameObjects;
};

/// Registers its object under a tag while it exists.
class GameObjectRegistrar : public Component {
public:
    void Construct(IGameObjectRegistry* gameObjectRegistry) {
        _gameObjectRegistry = gameObjectRegistry;
        _gameObjectRegistry->RegisterGameObject(_gameObjectTag, &Object());
    }

protected:
    void OnDestroyed() override {
        if (_gameObjectRegistry != nullptr) _gameObjectRegistry->UnregisterGameObject(_gameObjectTag, &Object());
    }

private:
    std::string _gameObjectTag;
    IGameObjectRegistry* _gameObjectRegistry = nullptr;

    DESCRIBED(GameObjectRegistrar)
};
DESCRIBE(GameObjectRegistrar, _gameObjectTag)

}  // namespace

BINDING(GameObjectRegistry) { builder.BindInterfacesTo<GameObjectRegistry>(); }

}  // namespace game
