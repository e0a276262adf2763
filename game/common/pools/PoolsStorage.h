#pragma once
#include "game/common/pools/AbstractPoolsStorage.h"

namespace game {

struct EffectsDictionaryStorage;
struct PooledElementDictionaryStorage;

/// All pools of the game's short-lived elements, created from the authored lists.
class PoolsStorage final : public AbstractPoolsStorage {
public:
    PoolsStorage(EffectsDictionaryStorage* effectsStorage, PooledElementDictionaryStorage* pooledElementDictionary,
                 IDetailLimiter* detailLimiter, IGameObjectFactory* gameObjectFactory);
    ~PoolsStorage();
    static PoolsStorage* Instance();  // the latest one created

    void PreWarm();  // call once, before play: every call adds the same number again
    /// Adds another template to the pool for the same class and tag.
    void AddObjectToPool(Transform* parent, const std::string& tag, const AbstractPoolableElement* prefab,
                         float cleanDelay, int prewarmAmount);

private:
    IDetailLimiter* _detailLimiter;
    IGameObjectFactory* _gameObjectFactory;
};

}  // namespace game
