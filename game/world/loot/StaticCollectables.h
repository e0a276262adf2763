#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "game/units/interactions/IInteractableOffer.h"
#include "game/units/loot/CollectableLoot.h"
#include "game/world/loot/ICollectableStatic.h"

namespace engine {
class ShapeRenderer;
struct ShapeModel;
}  // namespace engine

namespace game {

class ISpawnLootManager;

// Pickups with a fixed place in the city, unlike dropped ones.

class CollectableStaticHeal : public CollectableHeal, public ICollectableStatic {
public:
    static constexpr const char* CollectableStaticKey = "CollectableStaticHeal";
    Event<ICollectableStatic*>& OnCollected() override { return _onCollected; }

protected:
    void OnCollect(Transform* target) override;

private:
    Event<ICollectableStatic*> _onCollected;

    DESCRIBED(CollectableStaticHeal)
};

class CollectableStaticResource : public CollectableLoot, public ICollectableStatic {
public:
    static constexpr const char* CollectableStaticKey = "CollectableStaticResource";
    Event<ICollectableStatic*>& OnCollected() override { return _onCollected; }
    void ShowAs(const ShapeModel& thing);  // until it returns to the pool
    void OnReturned() override;

protected:
    void OnCollect(Transform* target) override;

private:
    Ref<ShapeRenderer> look;
    const ShapeModel* _usualThing = nullptr;  // nullptr: it is being shown
    Event<ICollectableStatic*> _onCollected;

    DESCRIBED(CollectableStaticResource)
};

/// May be an offer, which costs watching an ad.
class CollectableStaticWeapon : public CollectableWeapon, public ICollectableStatic, public IInteractableOffer {
public:
    static constexpr const char* CollectableStaticKey = "CollectableStaticWeapon";
    static constexpr const char* SecretSpawnConfigId = "Secret_1";  // the place of the hidden one

    CollectableStaticWeapon();
    Event<ICollectableStatic*>& OnCollected() override { return _onCollected; }
    void Setup(std::shared_ptr<IWorldLootContent> reward, bool isFree, float lifetime = -1) override;
    std::shared_ptr<const IPrice> Price() const override { return _price; }
    std::shared_ptr<IContent> Content() const override;
    void Claim(Transform* transformRef, IGameEventTrackSystem* gameEventTrackSystem, SignalBus& signalBus) override;

protected:
    void OnCollect(Transform* target) override;

private:
    Color freeColor, adColor;  // of its glow
    std::shared_ptr<IPrice> _price;
    Event<ICollectableStatic*> _onCollected;

    DESCRIBED(CollectableStaticWeapon)
};

struct StaticCollectables {
    /// Spawns the kind of pickup that suits the content, thrown out from the source.
    static CollectableLoot* Spawn(ISpawnLootManager& spawnLootManager, const IWorldLootContent* content,
                                  Transform* source, bool isFree);
};

class StaticCollectableFactory final : public Implements<IStaticCollectableFactory> {
public:
    explicit StaticCollectableFactory(ISpawnLootManager* spawnLootManager);
    ICollectableStatic* Create(const IWorldLootContent& content, Transform* target) override;
    void Destroy(ICollectableStatic* collectable) override;

private:
    ISpawnLootManager& _spawnLootManager;
};

/// A free pickup that appears once, at the scene's start.
class CollectableSpawnObject : public Component {
public:
    void Construct(ISpawnLootManager* spawnLootManager) { _spawnLootManager = spawnLootManager; }

protected:
    void OnStart() override;
    void OnDestroyed() override { LetGo(); }

private:
    void OnCollected(ICollectableStatic*) { LetGo(); }
    void LetGo();

    std::shared_ptr<IWorldLootContent> lootContent;
    Ref<SceneObject> tempObjectForHide;  // marks the place for authors; hidden during play
    ISpawnLootManager* _spawnLootManager = nullptr;
    Ref<CollectableLoot> _spawnedLoot;
    Subscription _collecting;

    DESCRIBED(CollectableSpawnObject)
};

}  // namespace game
