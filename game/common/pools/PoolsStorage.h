#pragma once
#include "game/common/pools/AbstractPoolsStorage.h"

namespace game {

struct EffectsDictionaryStorage;
struct PooledElementDictionaryStorage;

/// All pools of the game's short-lived elements, made from the authored lists.
class PoolsStorage final : public AbstractPoolsStorage {
public:
    PoolsStorage(EffectsDictionaryStorage* effectsStorage, PooledElementDictionaryStorage* pooledElementDictionary,
                 IDetailLimiter* detailLimiter, IGameObjectFactory* gameObjectFactory);
    ~PoolsStorage();
    static PoolsStorage* Instance();  // the one made last

    void PreWarm();  // once, before play: each call adds as many again
    /// A further template of the same class and tag joins the pool that there is.
    void AddObjectToPool(Transform* parent, const std::string& tag, const AbstractPoolableElement* prefab,
                         float cleanDelay, int prewarmAmount);

private:
    IDetailLimiter* _detailLimiter;
    IGameObjectFactory* _gameObjectFactory;
};

}  // namespace game
