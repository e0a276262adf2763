/*
 * Declares the factory for asynchronous pools, as an interface and an implementation that gets its
 * services through the constructor. A caller passes a prefab or the id of one, and a tag that
 * names the pool's parent. The factory keeps no list of what it made, so a pool lasts as long as
 * someone holds the returned pointer.
 */
#pragma once
#include <memory>
#include <string>

#include "engine/container/Implements.h"
#include "game/common/Ids.h"
#include "game/common/pools/IAsyncPool.h"

namespace game {

class IAssetDatabase;
class IGameObjectFactory;

/// Creates pools, each with its own parent for unused objects.
class IAsyncPoolFactory {
public:
    virtual ~IAsyncPoolFactory() = default;
    virtual std::shared_ptr<IAsyncPool> CreatePool(const std::string& tag, const SceneObject& prefab,
                                                   bool injectDependency) = 0;
    virtual std::shared_ptr<IAsyncPool> CreatePool(const std::string& tag, const GameObjectAssetId& prefabId,
                                                   bool injectDependency) = 0;
};

class AsyncPoolFactory final : public Implements<IAsyncPoolFactory> {
public:
    AsyncPoolFactory(IGameObjectFactory* objectFactory, IAssetDatabase* assetDatabase)
        : _objectFactory(objectFactory), _assetDatabase(assetDatabase) {}
    std::shared_ptr<IAsyncPool> CreatePool(const std::string& tag, const SceneObject& prefab,
                                           bool injectDependency) override;
    std::shared_ptr<IAsyncPool> CreatePool(const std::string& tag, const GameObjectAssetId& prefabId,
                                           bool injectDependency) override;
    // Static, as it needs neither service.
    static Transform* CreatePoolParent(const std::string& tag);

private:
    // Neither service is owned; both have to outlive the factory.
    IGameObjectFactory* _objectFactory;
    IAssetDatabase* _assetDatabase;
};

}  // namespace game
