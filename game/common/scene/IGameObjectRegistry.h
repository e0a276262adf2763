#pragma once
#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace game {
using namespace engine;

class IGameObjectRegistry {
public:
    virtual ~IGameObjectRegistry() = default;
    virtual void RegisterGameObject(const std::string& gameObjectTag, SceneObject* gameObject) = 0;
    virtual void UnregisterGameObject(const std::string& gameObjectTag, SceneObject* gameObject) = 0;
    /// The tag's own list: objects registered later appear in it too.
    virtual const std::vector<SceneObject*>& FindGameObjects(const std::string& gameObjectTag) = 0;
};

}  // namespace game
