/*
 * Creates the element pools from two loaded assets, one for effects and one for other elements.
 * The constructor files each template under its class and tag; the first template of such a pair
 * creates the pool and later ones join it. PreWarm then fills the pools, and copies draw from the
 * templates known at that time, so the lists have to be added first.
 */
#include "game/common/pools/PoolsStorage.h"

#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/effects/EffectsDictionaryStorage.h"
#include "game/common/pools/PooledElementDictionaryStorage.h"

namespace game {

BINDING(EffectsDictionaryStorage) { builder.Bind(Assets::Load<EffectsDictionaryStorage>("EffectsDictionaryStorage")); }
BINDING(PooledElementDictionaryStorage) {
    builder.Bind(Assets::Load<PooledElementDictionaryStorage>("PooledElementDictionaryStorage"));
}
BINDING(PoolsStorage) { builder.Bind<PoolsStorage>(); }

namespace {

PoolsStorage* s_instance = nullptr;

}  // namespace

PoolsStorage::PoolsStorage(EffectsDictionaryStorage* effectsStorage,
                           PooledElementDictionaryStorage* pooledElementDictionary, IDetailLimiter* detailLimiter,
                           IGameObjectFactory* gameObjectFactory)
    : _detailLimiter(detailLimiter), _gameObjectFactory(gameObjectFactory) {
    s_instance = this;
    SceneObject* holder = SceneObject::Create("Pools");
    // The pools belong to this storage and not to a scene, so their common parent has to survive
    // scene changes.
    holder->KeepAcrossScenes();
    auto addAll = [&](const auto& list) {
        for (const auto& container : list) {
            for (const auto* prefab : container.prefabs) {
                AddObjectToPool(&holder->GetTransform(), container.tag, prefab, container.cleanDelay,
                                container.prewarmAmount);
            }
        }
    };
    addAll(AssertUtils::NotNull(effectsStorage, "effectsStorage").list);
    addAll(AssertUtils::NotNull(pooledElementDictionary, "pooledElementDictionary").list);
}

PoolsStorage::~PoolsStorage() {
    // If a newer storage has taken over the pointer, it must stay.
    if (s_instance == this) s_instance = nullptr;
}
PoolsStorage* PoolsStorage::Instance() { return s_instance; }

void PoolsStorage::PreWarm() {
    for (auto& [kind, pools] : Pools.Items()) {
        for (auto& [tag, pool] : pools.Items()) pool->PreWarm();
    }
}

void PoolsStorage::AddObjectToPool(Transform* parent, const std::string& tag, const AbstractPoolableElement* prefab,
                                   float cleanDelay, int prewarmAmount) {
    // Dereferencing makes typeid give the template's actual class, so two classes with the same
    // tag get separate pools. A null prefab throws std::bad_typeid.
    auto& pool = Pools[typeid(*prefab)][tag];
    // Parent, delay and amount count only for the template that creates the pool. If a second one
    // for the same class and tag asks for a delay of 8 after a first with 5, the pool keeps 5.
    if (pool == nullptr) {
        pool =
            std::make_unique<PoolContainer>(parent, tag, cleanDelay, prewarmAmount, _detailLimiter, _gameObjectFactory);
    }
    pool->AddElementPrefab(prefab);
}

}  // namespace game
