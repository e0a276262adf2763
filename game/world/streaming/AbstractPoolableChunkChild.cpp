/*
 * Keeps a chunk's pooled props in step with its level of detail. SetLODAsync waits for the pool
 * storage, records the new level and then goes through propsGroupSet, where a group returns its
 * props or fetches them according to that level. The derived classes choose the pool, and one of
 * them also acts on a prop once it is placed. TryAddTemplate fills the same set with placement
 * records, which PropsDataUtility can read from an object and whose lightmap values it writes to
 * renderers.
 */
#include "game/world/streaming/AbstractPoolableChunkChild.h"

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/common/pools/AsyncPoolStorage.h"
#include "game/common/pools/PoolableGameObject.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/shelters/ShelterAreaActivators.h"

namespace game {

DESCRIBE(AbstractPoolableChunkChild, propsGroupSet)
DESCRIBE_DERIVED(GameObjectChunkChild, AbstractPoolableChunkChild)
DESCRIBE_DERIVED(DestroyablePropsChunkChild, AbstractPoolableChunkChild)

namespace {
// The text of the asset id is the key for both kinds of pool.
std::string TagOf(const PropsTemplate& props) { return props.propsAssetId.Text(); }
}  // namespace

IAsyncPool* GameObjectChunkChild::GetPool(const PropsTemplate& props) {
    return AsyncPoolStorage->Get<PoolableGameObject>(TagOf(props));
}
IAsyncPool* DestroyablePropsChunkChild::GetPool(const PropsTemplate& props) {
    return AsyncPoolStorage->Get<DestroyableProps>(TagOf(props));
}

// LoadGroup calls this after position, scale and lightmap values are set, so the activator
// receives a prop that already stands in its place.
void DestroyablePropsChunkChild::OnPlaced(SceneObject& props) {
    DestroyablePropsShelterActivator::OnPlaced(props.Get<DestroyableProps>());
}

// The work is done once. Construct may come later than the first call, hence the wait for the
// storage.
Task<> AbstractPoolableChunkChild::InitializeAsync() {
    if (_isInitialized) co_return;
    if (AsyncPoolStorage == nullptr) co_await Until{[this] { return AsyncPoolStorage != nullptr; }};
    _currentLod = NoLevel;
    _isInitialized = true;
}

Task<> AbstractPoolableChunkChild::SetLODAsync(int lodLevel) {
    if (_currentLod == lodLevel) co_return;
    // Must come before the level is stored, because the first initialization resets _currentLod to
    // NoLevel.
    co_await InitializeAsync();
    _currentLod = lodLevel;
    for (std::size_t i = 0; i < propsGroupSet.size(); ++i) {
        // The level tests of the two calls are opposites, so at most one of them acts on a group:
        // with loadFromLodLevel 2, levels 0 to 2 load it and level 3 unloads it.
        co_await UnloadGroup(i);
        co_await LoadGroup(i);
    }
}

Task<> AbstractPoolableChunkChild::LoadGroup(std::size_t index) {
    // The pointer is used across waits, so propsGroupSet must not grow until the load has ended:
    // growth could move the groups.
    PoolablePropsGroup* group = &propsGroupSet[index];
    if (group->IsLoaded || _currentLod > group->loadFromLodLevel) co_return;
    int count = 0;
    try {
        for (const PropsTemplate& props : group->propsTemplateSet) {
            IAsyncPool* pool = GetPool(props);
            for (const PropsData& place : props.transformDataSet) {
                Task<SceneObject*> taken =
                    pool->GetInstanceAsync<SceneObject>(place.position, FromEuler(place.rotation));
                SceneObject* instance = co_await taken;
                instance->GetTransform().SetLocalScale(place.scale);
                // Recorded before the remaining steps, so that the catch block can return this
                // prop if one of them throws.
                group->ActiveProps.emplace_back(instance->Get<IPoolable>());
                const std::vector<Renderer*> renderers = instance->GetAllInChildren<Renderer>(true);
                // Records and renderers are paired by their order. With three renderers and two
                // records, the third renderer keeps the lightmap values it has.
                for (std::size_t i = 0; i < std::min(renderers.size(), place.rendererData.size()); ++i) {
                    PropsDataUtility::ApplyData(*renderers[i], place.rendererData[i]);
                }
                OnPlaced(*instance);
                // The count runs on across templates: 25 props in a group cause a pause after the
                // 10th and after the 20th.
                if (++count < MaxIterationsPerFrame) continue;
                count = 0;
                co_await NextUpdate{};
            }
        }
        // Until this is set, UnloadGroup leaves the group alone.
        group->IsLoaded = true;
    } catch (...) {
        // Return the props that did arrive, so that a later attempt starts from scratch.
        for (const Ref<IPoolable>& props : std::exchange(group->ActiveProps, {})) {
            if (props) props->ReturnAsync().Forget();
        }
        throw;
    }
}

Task<> AbstractPoolableChunkChild::UnloadGroup(std::size_t index) {
    PoolablePropsGroup* group = &propsGroupSet[index];
    if (!group->IsLoaded || group->loadFromLodLevel >= _currentLod) co_return;
    int count = 0;
    for (std::size_t i = 0; i < group->ActiveProps.size(); ++i) {
        // The entry is emptied before the wait, so that OnDestroyed, if it runs meanwhile, does
        // not return the same prop a second time.
        const Ref<IPoolable> props = std::exchange(group->ActiveProps[i], nullptr);
        if (props) co_await props->ReturnAsync();
        if (++count < MaxIterationsPerFrame) continue;
        count = 0;
        co_await NextUpdate{};
    }
    group->ActiveProps.clear();
    group->IsLoaded = false;
}

// The pools outlive the scene, so everything must be returned.
void AbstractPoolableChunkChild::OnDestroyed() {
    for (PoolablePropsGroup& group : propsGroupSet) {
        for (const Ref<IPoolable>& props : std::exchange(group.ActiveProps, {})) {
            if (props) props->ReturnAsync().Forget();
        }
    }
}

// Reuses the group of that level if there is one. The reference holds only until another group is
// added, because the vector may then move its elements.
PoolablePropsGroup& AbstractPoolableChunkChild::GetOrAddGroup(int loadFromLodLevel) {
    for (PoolablePropsGroup& group : propsGroupSet) {
        if (group.loadFromLodLevel == loadFromLodLevel) return group;
    }
    propsGroupSet.emplace_back().loadFromLodLevel = loadFromLodLevel;
    return propsGroupSet.back();
}

void AbstractPoolableChunkChild::TryAddTemplate(const GameObjectAssetId& assetId, const PropsData& propsData,
                                                int loadFromLodLevel) {
    std::vector<PropsTemplate>& templates = GetOrAddGroup(loadFromLodLevel).propsTemplateSet;
    auto found =
        std::find_if(templates.begin(), templates.end(), [&](const auto& one) { return one.propsAssetId == assetId; });
    // Insertion may move the templates, so the iterator is taken anew from the result.
    if (found == templates.end()) found = templates.insert(found, PropsTemplate{assetId, {}});
    // Only places of the same asset at the same level are compared, and lightmap data plays no
    // part in it.
    const bool isTaken = std::any_of(found->transformDataSet.begin(), found->transformDataSet.end(), [&](auto& one) {
        return IsSamePlace(one.position, propsData.position) && IsSamePlace(one.rotation, propsData.rotation) &&
               IsSamePlace(one.scale, propsData.scale);
    });
    if (!isTaken) found->transformDataSet.push_back(propsData);
}

PropsData PropsDataUtility::ConvertToPropsData(AbstractPoolableGameObject& object) {
    const Transform& place = object.GetTransform();
    const Vector3 middle = place.Position();
    // Each axis is measured as the world length of a local unit vector, which includes the scale
    // of the parents: 1.5 under a parent scaled by 2 gives 3. A length is never negative.
    const Vector3 scale{Distance(place.ToWorld({1, 0, 0}), middle), Distance(place.ToWorld({0, 1, 0}), middle),
                        Distance(place.ToWorld({0, 0, 1}), middle)};
    PropsData data{middle, ToEuler(place.Rotation()), scale, {}};
    for (const Renderer* renderer : object.Object().GetAllInChildren<Renderer>(true)) {
        data.rendererData.push_back({renderer->LightmapIndex, renderer->LightmapScaleOffset, 1});
    }
    return data;
}
void PropsDataUtility::ApplyData(Renderer& renderer, const MeshRendererData& data) {
    renderer.LightmapIndex = data.lightmapIndex;
    renderer.LightmapScaleOffset = data.lightmapScaleOffset;
}

}  // namespace game
