#pragma once
#include <limits>
#include <vector>

#include "engine/base/Type.h"
#include "engine/scene/Component.h"
#include "game/world/streaming/IWorld.h"
#include "game/world/streaming/PoolablePropsGroup.h"

namespace engine {
class Renderer;
}

namespace game {

class AbstractPoolableGameObject;
class IAsyncPool;
class IAsyncPoolStorage;

/// Takes a chunk's props from their pools when the player is near enough to see them, and returns them afterwards, a
/// few each frame.
class AbstractPoolableChunkChild : public Component, public IWorldChunkChild {
public:
    static constexpr int MaxIterationsPerFrame = 10;

    void Construct(IAsyncPoolStorage* asyncPoolStorage) { AsyncPoolStorage = asyncPoolStorage; }
    Task<> InitializeAsync() override;
    Task<> SetLODAsync(int lodLevel) override;

    /// For building a city. If the place is already taken, nothing changes.
    void TryAddTemplate(const GameObjectAssetId& assetId, const PropsData& propsData, int loadFromLodLevel);
    PoolablePropsGroup& GetOrAddGroup(int loadFromLodLevel);

    std::vector<PoolablePropsGroup> propsGroupSet;

protected:
    virtual IAsyncPool* GetPool(const PropsTemplate& props) = 0;
    virtual void OnPlaced(SceneObject& /*props*/) {}
    void OnDestroyed() override;

    IAsyncPoolStorage* AsyncPoolStorage = nullptr;

private:
    static constexpr int NoLevel = std::numeric_limits<int>::max();
    Task<> LoadGroup(std::size_t group);
    Task<> UnloadGroup(std::size_t group);

    int _currentLod = NoLevel;
    bool _isInitialized = false;

    DESCRIBED(AbstractPoolableChunkChild)
};

/// Ordinary props of a chunk.
class GameObjectChunkChild : public AbstractPoolableChunkChild {
protected:
    IAsyncPool* GetPool(const PropsTemplate& props) override;

private:
    DESCRIBED(GameObjectChunkChild)
};
/// Props of a chunk that can be knocked over and broken.
class DestroyablePropsChunkChild : public AbstractPoolableChunkChild {
protected:
    IAsyncPool* GetPool(const PropsTemplate& props) override;
    void OnPlaced(SceneObject& props) override;

private:
    DESCRIBED(DestroyablePropsChunkChild)
};

struct PropsDataUtility {
    static PropsData ConvertToPropsData(AbstractPoolableGameObject& object);
    static void ApplyData(Renderer& renderer, const MeshRendererData& data);
};

}  // namespace game
