/*
 * Defines how game code creates and removes copies of prefabs without knowing the container.
 * Injection is off by default, so a prefab whose components need dependencies must be created with
 * the flag set.
 */
#pragma once
#include <cstddef>
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"

namespace engine {
class SceneObject;
class Transform;
}  // namespace engine

namespace game {
using namespace engine;

/// Copies templates and destroys the copies.
class IGameObjectFactory {
public:
    virtual ~IGameObjectFactory() = default;
    virtual SceneObject* Instantiate(const SceneObject& prefab, Vector3 position, Quaternion rotation,
                                     Transform* parent = nullptr, bool injectDependencies = false) = 0;
    virtual SceneObject* Instantiate(const SceneObject& prefab, Transform* parent = nullptr,
                                     bool injectDependencies = false) = 0;
    virtual void Destroy(SceneObject* gameObject, float delay = 0) = 0;  // s
    /// Destroys the objects and empties the list.
    template <class T, class Provider> void DestroyAndClear(std::vector<T>& list, Provider gameObjectProvider) {
        // The provider maps an element to its object. The list is emptied only after the loop, so
        // elements stay readable while their objects are being destroyed.
        for (std::size_t i = 0; i < list.size(); ++i) Destroy(gameObjectProvider(list[i]));
        list.clear();
    }
};

}  // namespace game
