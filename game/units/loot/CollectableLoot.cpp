#include "game/units/loot/CollectableLoot.h"

#include "engine/base/Geometry.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/audio/GlobalAudioPlayer.h"
#include "game/common/SignalBus.h"
#include "game/common/effects/EffectPoolableElement.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/signals/Signals.h"
#include "game/common/statistics/IGameEventTrackSystem.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/units/shooting/CollectableWeaponConfigs.h"

namespace game {

DESCRIBE_DERIVED(CollectableLoot, Throwable, spawnCollectDelay, delayBeforeCollect, collectFlightDuration,
                 idleRotationDuration, collider)
DESCRIBE_DERIVED(CollectableHeal, CollectableLoot, effectPreset)
DESCRIBE_DERIVED(CollectableWeapon, CollectableLoot, weaponParentTransform, collectableWeaponConfigs, particleSystem)
DESCRIBE_DERIVED(CollectableAdIndicator, AbstractPoolableElement)

namespace {

std::string SoundOf(const IWorldLootContent& reward) {
    if (dynamic_cast<const HealContent*>(&reward) != nullptr) return "Heal";
    const auto* resource = dynamic_cast<const ResourceContent*>(&reward);
    return resource != nullptr && dynamic_cast<const Cash*>(resource->Resource.get()) != nullptr ? "Cash" : "Pickup";
}

void Report(const IWorldLootContent& reward, IGameEventTrackSystem& tracking) {
    if (auto* weapon = dynamic_cast<const WeaponContent*>(&reward)) {
        tracking.ItemCollected(weapon->WeaponId.Text(), weapon->WeaponAmmo);
    } else if (auto* heal = dynamic_cast<const HealContent*>(&reward)) {
        tracking.ItemCollected("Health", heal->HealValue);
    } else if (auto* resource = dynamic_cast<const ResourceContent*>(&reward)) {
        if (auto* cash = dynamic_cast<const Cash*>(resource->Resource.get())) {
            tracking.ItemCollected("Cash", cash->Amount());
        }
    }
}

}  // namespace

void CollectableLoot::Setup(std::shared_ptr<IWorldLootContent> reward, bool isFree, float lifetime) {
    _reward = std::move(reward);
    _isFree = isFree;
    if (lifetime > 0) StartRoutine(ReturnLater(lifetime));
    if (collider) {
        collider->SetFeltLayers(~MaskOf(Layer::Environment));  // it only spins above the ground
        collider->SetEnabled(spawnCollectDelay == 0);
    }
    if (spawnCollectDelay > 0) StartRoutine(EnableColliderLater());
}

Routine CollectableLoot::ReturnLater(float seconds) {
    co_await Seconds{seconds};
    ReturnElement();
}
Routine CollectableLoot::EnableColliderLater() {
    co_await Seconds{spawnCollectDelay};
    if (collider) collider->SetEnabled(true);
}

std::optional<Tween> CollectableLoot::GetTween() {
    if (idleRotationDuration <= 0) return std::nullopt;
    return Tween::Turn(GetTransform(), {0, 360, 0}, idleRotationDuration).SetEase(Ease::Linear);
}

void CollectableLoot::Collect(Transform* target, IGameEventTrackSystem* gameEventTrackSystem, SignalBus& signalBus) {
    signalBus.Fire(LootCollectedSignal{_reward.get(), _isFree});
    GlobalAudioPlayer::PlaySFX(SoundOf(*_reward));
    Report(*_reward, *gameEventTrackSystem);
    _isSetToCollect = true;
    StartRoutine(FlyTo(target));
}

Routine CollectableLoot::FlyTo(Ref<Transform> target) {
    co_await Seconds{delayBeforeCollect};
    const Vector3 start = GetTransform().Position();
    for (float time = 0; target && time < collectFlightDuration; time += Clock::Delta()) {
        GetTransform().SetPosition(Lerp(start, target->Position(), time / collectFlightDuration));
        if (Distance(GetTransform().Position(), target->Position()) <= 1) break;
        co_await NextFrame{};
    }
    if (target) {
        OnCollect(target.Get());
    } else {
        Release();  // the reward has already been granted, so nobody may take it again
    }
}

void CollectableLoot::OnReturned() {
    Tween::KillAllOf(GetTransform(), true);
    StopRoutines();
}

void CollectableHeal::OnCollect(Transform* target) {
    CollectableLoot::OnCollect(target);
    EffectPoolableElement* effect = EffectInvoker::PlayEffect(&effectPreset, target);
    if (effect) effect->GetTransform().SetParent(target);
}

void CollectableWeapon::Setup(std::shared_ptr<IWorldLootContent> reward, bool isFree, float lifetime) {
    if (auto* weapon = dynamic_cast<const WeaponContent*>(reward.get())) SetWeapon(weapon->WeaponId);
    CollectableLoot::Setup(std::move(reward), isFree, lifetime);
}

void CollectableWeapon::SetWeapon(const WeaponId& id) {
    if (_currentModel && _currentWeapon == id) return;
    if (_currentModel) _currentModel->Destroy();
    const CollectableWeaponConfig& config = collectableWeaponConfigs->GetCollectableWeaponPrefab(id);
    _currentModel = SceneObject::Clone(*config.CollectableWeaponPrefab, weaponParentTransform.Get());
    _currentModel->GetTransform().SetLocalPose(Vector3{0}, FromEuler(config.WeaponRotationOffset));
    _currentModel->GetTransform().SetLocalScale(config.WeaponScale);
    if (particleSystem) particleSystem->GetTransform().SetLocalScale(config.GlowScale);
    _currentWeapon = id;
}
void CollectableWeapon::SetGlowColor(Color color) {
    if (particleSystem) particleSystem->StartColor = particleSystem->OtherStartColor = color;
}

}  // namespace game
