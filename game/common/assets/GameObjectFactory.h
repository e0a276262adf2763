/*
 * Implements prefab copying on top of a container's resolver, which supplies the dependencies of
 * copies that ask for injection. The default arguments exist only on the interface, so calls
 * through this class must pass every argument.
 */
#pragma once
#include "engine/container/Implements.h"
#include "engine/container/ObjectResolver.h"
#include "game/common/assets/IGameObjectFactory.h"

namespace game {

class GameObjectFactory final : public Implements<IGameObjectFactory> {
public:
    explicit GameObjectFactory(IObjectResolver* objectResolver) : _objectResolver(objectResolver) {}
    SceneObject* Instantiate(const SceneObject& prefab, Vector3 position, Quaternion rotation, Transform* parent,
                             bool injectDependencies) override;
    SceneObject* Instantiate(const SceneObject& prefab, Transform* parent, bool injectDependencies) override;
    void Destroy(SceneObject* gameObject, float delay) override;

private:
    // Not owned; it must outlive the factory.
    IObjectResolver* _objectResolver;
};

}  // namespace game
