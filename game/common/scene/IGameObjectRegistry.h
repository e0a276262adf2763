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
    virtual std::vector<SceneObject*> FindGameObjects(const std::string& gameObjectTag) const = 0;
};

}  // namespace game
