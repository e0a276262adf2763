/*
 * Builds asynchronous pools, each under a new parent object named after its tag. The overload that
 * takes an asset id looks the prefab up and then calls the one that takes a prefab, so pools are
 * made in one place.
 */
#include "game/common/pools/AsyncPoolFactory.h"

#include "engine/base/Owned.h"
#include "game/common/Binding.h"
#include "game/common/assets/AssetDatabase.h"
#include "game/common/pools/AsyncPool.h"

namespace game {

BINDING(AsyncPoolFactory) { builder.Bind<IAsyncPoolFactory, AsyncPoolFactory>(); }

Transform* AsyncPoolFactory::CreatePoolParent(const std::string& tag) {
    SceneObject* parent = SceneObject::Create(tag);
    // The pool is shared and can outlive the scene it was made in, so its parent must too.
    parent->KeepAcrossScenes();
    return &parent->GetTransform();
}

std::shared_ptr<IAsyncPool> AsyncPoolFactory::CreatePool(const std::string& tag, const SceneObject& prefab,
                                                         bool injectDependency) {
    // Two calls with the same tag give two pools with separate parents.
    return MakeShared<AsyncPool>(_objectFactory, CreatePoolParent(tag), prefab, injectDependency);
}

std::shared_ptr<IAsyncPool> AsyncPoolFactory::CreatePool(const std::string& tag, const GameObjectAssetId& prefabId,
                                                         bool injectDependency) {
    return CreatePool(tag, _assetDatabase->GetGameObject(prefabId), injectDependency);
}

}  // namespace game
