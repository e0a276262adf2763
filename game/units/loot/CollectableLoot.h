#pragma once
#include <memory>

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "game/common/Ids.h"
#include "game/common/effects/EffectPreset.h"
#include "game/units/loot/Throwable.h"

namespace engine {
class Collider;
class ParticleSystem;
}  // namespace engine

namespace game {

class IGameEventTrackSystem;
class IWorldLootContent;
class SignalBus;
struct CollectableWeaponConfigs;

/// A reward lying around to be picked up.
class CollectableLoot : public Throwable, public ITweenable {
public:
    const std::shared_ptr<IWorldLootContent>& Reward() const { return _reward; }
    bool IsFree() const { return _isFree; }                  // false: it is an offer
    bool IsSetToCollect() const { return _isSetToCollect; }  // somebody has already taken it
    /// The lifetime is in seconds; below 0, it stays forever.
    virtual void Setup(std::shared_ptr<IWorldLootContent> reward, bool isFree, float lifetime = -1);
    /// The loot waits a moment, flies to the target and disappears. The caller must already have granted the reward.
    void Collect(Transform* target, IGameEventTrackSystem* gameEventTrackSystem, SignalBus& signalBus);

    Transform& Root() override { return GetTransform(); }
    std::optional<Tween> GetTween() override;
    void OnThrow(Transform*) override { _isSetToCollect = false; }
    void OnReturned() override;

protected:
    virtual void OnCollect(Transform* /*target*/) { Release(); }

private:
    Routine FlyTo(Ref<Transform> target);
    Routine ReturnLater(float seconds);
    Routine EnableColliderLater();

    float spawnCollectDelay = 0;      // s until it can be taken
    float delayBeforeCollect = 2;     // s
    float collectFlightDuration = 1;  // s
    float idleRotationDuration = 2;   // s per turn; 0: it doesn't turn
    Ref<Collider> collider;
    std::shared_ptr<IWorldLootContent> _reward;
    bool _isFree = false;
    bool _isSetToCollect = false;

    DESCRIBED(CollectableLoot)
};

class CollectableHeal : public CollectableLoot {
protected:
    void OnCollect(Transform* target) override;

private:
    EffectPreset effectPreset;  // shown on whoever takes it

    DESCRIBED(CollectableHeal)
};

class CollectableWeapon : public CollectableLoot {
public:
    const WeaponId& CurrentWeapon() const { return _currentWeapon; }
    void Setup(std::shared_ptr<IWorldLootContent> reward, bool isFree, float lifetime = -1) override;
    void SetWeapon(const WeaponId& id);
    void SetGlowColor(Color color);

private:
    Ref<Transform> weaponParentTransform;
    const CollectableWeaponConfigs* collectableWeaponConfigs = nullptr;
    Ref<ParticleSystem> particleSystem;  // the glow
    WeaponId _currentWeapon;
    Ref<SceneObject> _currentModel;

    DESCRIBED(CollectableWeapon)
};

/// Floats over loot that costs something.
class CollectableAdIndicator : public AbstractPoolableElement {
    DESCRIBED(CollectableAdIndicator)
};

}  // namespace game
