/*
 * Lends skins to units and takes them back, making a new one only when no idle skin of the wanted
 * kind is left. A skin goes from Spawn or the idle list to a parent transform, and on Return it is
 * reset, hidden, detached and filed under its id. The idle lists hold weak handles, so a skin
 * destroyed in the meantime reads as nullptr and is passed over.
 */
#include "game/units/factory/UnitSkinPool.h"

#include "engine/animation/Animator.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "game/camera/ICameraManager.h"
#include "game/common/Binding.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/configuration/IGameSettingsConfiguration.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/UnitPreset.h"
#include "game/units/animator/IUnitAnimator.h"

namespace game {

BINDING(UnitSkinPool) { builder.BindInterfacesTo<UnitSkinPool>(); }

UnitSkinPool::UnitSkinPool(IObjectResolver* objectResolver, PoolsStorage* effectsPoolsManger,
                           ISkinDatabase* skinDatabase, IGameObjectFactory* gameObjectFactory,
                           IGameFeaturesConfiguration* gameFeaturesConfiguration,
                           IGameSettingsConfiguration* gameSettingsConfiguration)
    : _objectResolver(objectResolver),
      _effectsPoolsManger(effectsPoolsManger),
      _skinDatabase(skinDatabase),
      _gameObjectFactory(gameObjectFactory),
      _gameFeaturesConfiguration(gameFeaturesConfiguration),
      _gameSettingsConfiguration(gameSettingsConfiguration) {}

// Covers idle skins only, not those being worn. Destroyed ones are left out of the result, but
// their entries stay in the lists.
std::vector<IUnitAnimator*> UnitSkinPool::Skins() const {
    std::vector<IUnitAnimator*> all;
    for (const auto& [id, idle] : _pooledAnimators.Items()) {
        for (const Ref<IUnitAnimator>& skin : idle) {
            if (skin != nullptr) all.push_back(skin.Get());
        }
    }
    return all;
}

IUnitAnimator* UnitSkinPool::Spawn(const SkinId& skinId) {
    // If several camera managers are registered, the last one wins. If there is none yet, the
    // field stays nullptr and the next Spawn looks again.
    if (_cameraManager == nullptr) {
        std::vector<ICameraManager*> managers = _objectResolver->ResolveAll<ICameraManager>();
        if (!managers.empty()) _cameraManager = managers.back();
    }
    // The cast to a reference throws std::bad_cast if the database holds a skin that is not a
    // Component.
    const auto& original = dynamic_cast<const Component&>(*_skinDatabase->Get(skinId));
    auto* skin = _gameObjectFactory->Instantiate(original.Object())->GetInChildren<IUnitAnimator>(true);
    // Return files the skin by this id, so it has to match the id that was asked for.
    skin->SetSkinId(skinId);
    skin->Construct(_effectsPoolsManger, _cameraManager, _gameFeaturesConfiguration, _gameSettingsConfiguration);
    return skin;
}

IUnitAnimator* UnitSkinPool::TryGetFromPool(const SkinId& skinId) {
    // Find, unlike the operator[] in Return, adds no empty list for a kind that was never
    // returned.
    auto* idle = _pooledAnimators.Find(skinId);
    while (idle != nullptr && !idle->empty()) {
        Ref<IUnitAnimator> last = idle->back();
        idle->pop_back();
        if (last != nullptr) return last.Get();
    }
    return nullptr;
}

IUnitAnimator* UnitSkinPool::Retrieve(const SkinId& skinId, Transform* parent) {
    IUnitAnimator* skin = TryGetFromPool(skinId);
    if (skin == nullptr) skin = Spawn(skinId);
    // Not awaited: the caller gets the skin at once, and the culling is set back a frame later.
    SyncBones(skin).Forget();
    Transform* transform = skin->SkinTransform();
    transform->SetParent(parent, false);
    // Zero offset and identity rotation, so that nothing is left of the pose the skin had under
    // its last parent.
    transform->SetLocalPose(Vector3{0}, {1, 0, 0, 0});
    transform->Object().SetActive(true);
    return skin;
}

// Animates the skin for one frame even if nobody can see it, or its bones would keep the last owner's pose.
Task<> UnitSkinPool::SyncBones(Ref<IUnitAnimator> skin) {
    if (skin->AnimatorController() != nullptr) skin->AnimatorController()->SetCulling(AnimatorCulling::AlwaysAnimate);
    co_await NextUpdate{};
    // The skin may have been destroyed during the frame. That is why the parameter is a Ref, which
    // shows it, and not a raw pointer.
    if (skin == nullptr || skin->AnimatorController() == nullptr) co_return;
    skin->AnimatorController()->SetCulling(AnimatorCulling::SkipTransforms);
}

void UnitSkinPool::Return(IUnitAnimator* skin) {
    skin->Reset();
    Transform* transform = skin->SkinTransform();
    transform->Object().SetActive(false);
    // Detached so that it doesn't perish with the unit that wore it, and then kept so that a scene
    // change doesn't take it either.
    transform->SetParent(nullptr);
    transform->Object().KeepAcrossScenes();
    constexpr std::size_t MostIdle = 8;  // of one kind: more are hardly ever needed at once
    std::vector<Ref<IUnitAnimator>>& idle = _pooledAnimators[skin->SkinId()];
    idle.emplace_back(skin);
    // Each call adds one skin, so removing one is enough. The ninth idle skin makes the size 9,
    // the front one, idle the longest, is destroyed, and 8 remain.
    if (idle.size() <= MostIdle) return;
    if (idle.front() != nullptr) idle.front()->SkinTransform()->Object().Destroy();
    idle.erase(idle.begin());
}

// Makes all skins first and returns them a frame later. The limit in Return still holds: of 12
// skins of one kind, the first 4 are destroyed again and 8 stay. A skin listed twice is made
// twice.
Task<> UnitSkinPool::PrewarmAsync(std::vector<const Skin*> skins) {
    std::vector<Ref<IUnitAnimator>> made;
    made.reserve(skins.size());
    for (const Skin* skin : skins) made.emplace_back(Spawn(skin->Id()));
    co_await NextUpdate{};
    for (const Ref<IUnitAnimator>& skin : made) {
        if (skin != nullptr) Return(skin.Get());
    }
}

}  // namespace game
