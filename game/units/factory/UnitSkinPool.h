/*
 * Declares the pool that dresses units in skins. Retrieve and Return are a pair: a skin belongs to
 * its user between the two calls and must not be used after the second, since it may then go to
 * another unit or be destroyed.
 */
#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/container/Implements.h"
#include "engine/container/ObjectResolver.h"
#include "game/units/SkinId.h"
#include "game/units/factory/IUnitSkinPool.h"

namespace game {

class ICameraManager;
class IGameFeaturesConfiguration;
class IGameObjectFactory;
class IGameSettingsConfiguration;
class ISkinDatabase;
class PoolsStorage;

/// Unused skins. The last one returned is reused first.
class UnitSkinPool final : public Implements<IUnitSkinPool> {
public:
    UnitSkinPool(IObjectResolver* objectResolver, PoolsStorage* effectsPoolsManger, ISkinDatabase* skinDatabase,
                 IGameObjectFactory* gameObjectFactory, IGameFeaturesConfiguration* gameFeaturesConfiguration,
                 IGameSettingsConfiguration* gameSettingsConfiguration);

    std::vector<IUnitAnimator*> Skins() const override;
    Task<> PrewarmAsync(std::vector<const Skin*> skins) override;
    IUnitAnimator* Retrieve(const SkinId& skinId, Transform* parent) override;
    // Files the skin under its own id, so that id must not change while it is in use.
    void Return(IUnitAnimator* skin) override;

private:
    IUnitAnimator* Spawn(const SkinId& skinId);
    IUnitAnimator* TryGetFromPool(const SkinId& skinId);
    // Takes a Ref by value, as the task outlives the call and the skin may vanish before it ends.
    Task<> SyncBones(Ref<IUnitAnimator> skin);

    IObjectResolver* _objectResolver;
    PoolsStorage* _effectsPoolsManger;
    ISkinDatabase* _skinDatabase;
    IGameObjectFactory* _gameObjectFactory;
    IGameFeaturesConfiguration* _gameFeaturesConfiguration;
    IGameSettingsConfiguration* _gameSettingsConfiguration;
    ICameraManager* _cameraManager = nullptr;  // found when the first skin is made, as it needs the scene
    // Within a list the front has been idle the longest: reuse takes from the back, and the limit
    // removes from the front.
    OrderedMap<SkinId, std::vector<Ref<IUnitAnimator>>> _pooledAnimators;
};

}  // namespace game
