/*
 * Implements the pickups with a fixed place and picks the right kind for given contents. Both the
 * factory and CollectableSpawnObject go through StaticCollectables::Spawn, which takes a pickup
 * from its pool and sets it up with a copy of the contents. When one is collected, it raises its
 * event, and the listener can release it. Because pickups are reused, changes to their look or
 * scale are undone or set anew.
 */
#include "game/world/loot/StaticCollectables.h"

#include <typeinfo>

#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/statistics/Analytics.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/world/loot/ISpawnLootManager.h"

namespace game {

DESCRIBE_DERIVED(CollectableStaticHeal, CollectableHeal)
DESCRIBE_DERIVED(CollectableStaticResource, CollectableLoot, look)
DESCRIBE_DERIVED(CollectableStaticWeapon, CollectableWeapon, freeColor, adColor)
DESCRIBE(CollectableSpawnObject, lootContent, tempObjectForHide)

BINDING(StaticCollectableFactory) { builder.BindInterfacesTo<StaticCollectableFactory>(); }

void CollectableStaticHeal::OnCollect(Transform* target) {
    CollectableHeal::OnCollect(target);
    // Raised last, since a listener may release the pickup right away, as CollectableSpawnObject
    // does.
    _onCollected(this);
}
void CollectableStaticResource::OnCollect(Transform* target) {
    CollectableLoot::OnCollect(target);
    _onCollected(this);
}

void CollectableStaticResource::ShowAs(const ShapeModel& thing) {
    if (!look) return;
    // Only the first call stores the usual shape; a second one would otherwise mistake the
    // substitute for it.
    if (_usualThing == nullptr) _usualThing = look->Model;
    look->SetModel(&thing);
}
void CollectableStaticResource::OnReturned() {
    // Restored on return, so that the next user of this pooled pickup doesn't inherit the
    // substitute.
    if (look && _usualThing != nullptr) look->SetModel(_usualThing);
    _usualThing = nullptr;
    CollectableLoot::OnReturned();
}

CollectableStaticWeapon::CollectableStaticWeapon()
    : _price(std::make_shared<ResourcePrice>(std::vector<std::shared_ptr<IResource>>{std::make_shared<AdToken>(1)})) {}

void CollectableStaticWeapon::Setup(std::shared_ptr<IWorldLootContent> reward, bool isFree, float lifetime) {
    CollectableWeapon::Setup(std::move(reward), isFree, lifetime);
    // Set for free ones too, as a reused pickup may have been an offer before.
    SetGlowColor(isFree ? freeColor : adColor);
}
std::shared_ptr<IContent> CollectableStaticWeapon::Content() const { return Reward(); }
void CollectableStaticWeapon::Claim(Transform* transformRef, IGameEventTrackSystem* gameEventTrackSystem,
                                    SignalBus& signalBus) {
    // Only these two weapons are reported; the others go straight to Collect.
    for (const char* special : {"tornadogun", "dancegun"}) {
        if (CurrentWeapon() == WeaponId(special)) Analytics::ItemCollected(special);
    }
    Collect(transformRef, gameEventTrackSystem, signalBus);
}
void CollectableStaticWeapon::OnCollect(Transform* target) {
    CollectableWeapon::OnCollect(target);
    _onCollected(this);
}

CollectableLoot* StaticCollectables::Spawn(ISpawnLootManager& spawnLootManager, const IWorldLootContent* content,
                                           Transform* source, bool isFree) {
    // T can't be deduced from any argument, which is why the calls below have to name operator()
    // explicitly. It selects both the type and the key of the pool.
    const auto spawn = [&]<class T>() -> CollectableLoot* {
        return spawnLootManager.SpawnThrowable<T>(T::CollectableStaticKey, source);
    };
    CollectableLoot* loot = nullptr;
    if (dynamic_cast<const WeaponContent*>(content)) {
        loot = spawn.template operator()<CollectableStaticWeapon>();
    } else if (dynamic_cast<const ResourceContent*>(content)) {
        loot = spawn.template operator()<CollectableStaticResource>();
    } else if (dynamic_cast<const HealContent*>(content)) {
        loot = spawn.template operator()<CollectableStaticHeal>();
    } else {
        // Null contents also end up here, because a dynamic_cast of nullptr yields nullptr. Hence
        // the check before typeid looks at the object.
        throw NotImplementedError("The collectable static resource with " +
                                  (content ? ShortNameOf(typeid(*content)) : std::string()) +
                                  " content is not implement yet");
    }
    // The pickup gets its own copy, so the caller's contents can be used for another spawn.
    if (loot) loot->Setup(std::dynamic_pointer_cast<IWorldLootContent>(content->Clone()), isFree);
    return loot;
}

StaticCollectableFactory::StaticCollectableFactory(ISpawnLootManager* spawnLootManager)
    : _spawnLootManager(AssertUtils::NotNull(spawnLootManager, "spawnLootManager")) {}

ICollectableStatic* StaticCollectableFactory::Create(const IWorldLootContent& content, Transform* target) {
    // CollectableLoot itself isn't an ICollectableStatic, but the three kinds that Spawn can
    // return are. A nullptr stays one.
    return dynamic_cast<ICollectableStatic*>(StaticCollectables::Spawn(_spawnLootManager, &content, target, true));
}
void StaticCollectableFactory::Destroy(ICollectableStatic* collectable) {
    if (auto* throwable = dynamic_cast<Throwable*>(collectable)) throwable->Release();
}

void CollectableSpawnObject::OnStart() {
    if (tempObjectForHide) tempObjectForHide->SetActive(false);
    CollectableLoot* loot = StaticCollectables::Spawn(*_spawnLootManager, lootContent.get(), &GetTransform(), true);
    if (!loot) return;
    _spawnedLoot = loot;
    // Takes over the authored size of the place; LetGo resets it.
    loot->GetTransform().SetLocalScale(GetTransform().LocalScale());
    _collecting =
        dynamic_cast<ICollectableStatic*>(loot)->OnCollected().Subscribe({this, &CollectableSpawnObject::OnCollected});
}

// Runs on collection and again on destruction. The first run clears _spawnedLoot, so the second
// does nothing.
void CollectableSpawnObject::LetGo() {
    if (!_spawnedLoot) return;
    // The pooled pickup may soon serve another place, so listening ends and the scale is reset
    // before it is released.
    _collecting.End();
    _spawnedLoot->GetTransform().SetLocalScale(Vector3{1});
    _spawnedLoot->Release();
    _spawnedLoot = nullptr;
}

}  // namespace game
