#include "game/units/shooting/weapon/TestWeapon.h"

#include <glm/geometric.hpp>

#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/loop/Clock.h"
#include "game/common/pools/PoolsStorage.h"
#include "game/common/settings/DevelopmentSettings.h"
#include "game/common/settings/DevelopmentSettingsPresets.h"
#include "game/units/IUnit.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/damage/DamageObject.h"
#include "game/units/shooting/aim/ShotPath.h"
#include "game/units/shooting/weapon/CameraRecoil.h"
#include "game/units/shooting/weapon/TestProjectile.h"

namespace game {

DESCRIBE(SprayConfiguration, xAxisSpray, xAxisMultiplier, yAxisSpray, yAxisMultiplier, shootsToMaxHeat, maxSpreadRadius,
         coolSpeed, heatToSpreadProgress)
DESCRIBE(IKLocomotionOptions, use, useOnIdle, useOnWalk, useOnRun, useOnSprint)
DESCRIBE(TestWeapon, icon, id, ammoId, category, projectileEmitter, muzzleFlashEmitter, projectileKey,
         muzzleFlashEffectKey, damage, effectTag, hitSound, hitLayers, targetScannerLayers, ignoreTags,
         disableAutoShoot, _disableAimAssist, turnCameraTowardsEnemy, aimFieldOfView, aimCameraDistance,
         npcProjectileKey, npcMuzzleFlashEffectKey, shootDelay, firstShootDelay, coolDelay, coolDuration,
         projectilesShoot, ammoClipCapacity, clipsAmount, weaponTypeAnimation, playEquipAnimation, equipAnimation,
         reloadAnimation, shootAnimation, SprayConfiguration, ManualAimSprayConfiguration, weaponOffset, weaponRotation,
         alignRightHandToAim, alignRightUpperArmToAim, isLeftWeapon, isDisabledSupportHand, aimReference, handIKTarget,
         freeIKOptions, strafeIKOptions, relaxAnimationStyleConfig, battleAnimationStyleConfig,
         battleAnimationStyleConfigPlayer, overrideForPlayer, hideGameObjectsOnShoot)

namespace {

const std::string& KeyFor(const IUnit& shooter, const std::string& usual, const std::string& npc) {
    return shooter.IsPlayer() || npc.empty() ? usual : npc;
}

}  // namespace

void TestWeapon::Construct(PoolsStorage* poolsStorage, SignalBus* signalBus,
                           IGameEventTrackSystem* gameEventTrackSystem) {
    _poolsStorage = poolsStorage;
    _signalBus = signalBus;
    _gameEventTrackSystem = gameEventTrackSystem;
    _oneBulletCoolingDuration = ammoClipCapacity > 0 ? coolDuration / static_cast<float>(ammoClipCapacity) : 0;
}

// ---- shots

bool TestWeapon::CanShoot() const { return Clock::Time() - _lastShoot > shootDelay; }

bool TestWeapon::Shoot(IUnit* shooter, Vector3 target, float missChance) {
    if (!CanShoot()) return false;
    SpawnBullet(shooter, target, missChance);
    return true;
}

void TestWeapon::SpawnBullet(IUnit* shooter, Vector3 target, float missChance) {
    for (int i = 0; i < projectilesShoot; ++i) SpawnProjectile(shooter, target, missChance);
    _lastShoot = Clock::Time();
    SetHeat(std::min(_heat + 1, ammoClipCapacity));
    const Vector2 recoil = Recoil();
    _accumulatedRecoil += recoil;
    if (_recoil != nullptr) _recoil->ApplyRecoil(recoil);
    ShowMuzzleFlash(*shooter);
    if (!shootAnimation.parameterName.empty() && shooter->Animator() != nullptr) {
        shooter->Animator()->SetTrigger(shootAnimation);
    }
    _onShoot();
}

/// An enemy within arm's reach may be behind, beside or around the muzzle. If so, the shot starts right in front of
/// him.
void TestWeapon::KeepMuzzleOutOfBodies(const IUnit& shooter, Vector3& from, Vector3& target) const {
    const Transform* body = shooter.Body()->Transform();
    if (body == nullptr) return;
    constexpr float Gap = 0.08f, ArmsReach = 1.2f;  // m
    constexpr float Beside = 0.5f;                  // cosine between the target's directions from muzzle and shoulder
    const Vector3 feet = body->Position(), shoulder{feet.x, from.y, feet.z}, reach = target - shoulder;
    const auto hit = ShotPath::FirstHit(shoulder, from, hitLayers, *body);
    if (hit) {
        target = hit->Point;
    } else if (Length(reach) > ArmsReach || Dot(Normalized(target - from), Normalized(reach)) > Beside) {
        return;
    }
    from = target - Normalized(target - shoulder) * Gap;
}

void TestWeapon::SpawnProjectile(IUnit* shooter, Vector3 target, float missChance) {
    Vector3 from = projectileEmitter->Position();
    KeepMuzzleOutOfBodies(*shooter, from, target);
    const game::SprayConfiguration& spray = CurrentSprayConfiguration();
    const Vector2 spread = Random::InsideUnitCircle() * spray.maxSpreadRadius * NormalizedSpread();
    const Vector3 direction =
        Normalized(target - from) + projectileEmitter->Rotation() * Vector3{spread.x, spread.y, 0};

    DamageObject* hit = DamageObject::Instantiate();
    hit->TemporaryData().Inflictor = shooter;
    hit->TemporaryData().Priority = 1;
    hit->TemporaryData().WeaponId = id;
    hit->data.damage = damage;
    if (!effectTag.empty()) {
        hit->effects.showFX = true;
        hit->effects.effect = EffectSelector{effectTag};
    }
    hit->effects.sound.Key = hitSound;
    hit->data.Attributes.push_back(DamageAttributesUtility::Ranged);
    const WeaponSettings& settings = DevelopmentSettings::Weapon();
    if (shooter->IsPlayer()) hit->data.damage *= settings.weaponDamageMultiplier;
    if (missChance > Random::Value()) hit->data.damage *= settings.missedShootDamageScale;

    const std::string& key = KeyFor(*shooter, projectileKey, npcProjectileKey);
    auto* projectile = _poolsStorage->RetrieveElement<TestProjectile>(key);
    if (projectile == nullptr) {
        hit->Recycle();
        throw InvalidOperationError("The weapon " + id + " has no projectiles: there is no pool " + key);
    }
    projectile->Construct(_signalBus, _gameEventTrackSystem);
    projectile->Shoot(shooter, from, direction, hit, &GetTransform(), hitLayers, ignoreTags);
}

void TestWeapon::ShowMuzzleFlash(const IUnit& shooter) {
    if (muzzleFlashEffectKey.empty() || !muzzleFlashEmitter) return;
    const std::string& key = KeyFor(shooter, muzzleFlashEffectKey, npcMuzzleFlashEffectKey);
    _poolsStorage->RetrieveElement<MuzzleFlashEffect>(key, [this](MuzzleFlashEffect* flash) {
        if (flash->attachToEmitter) flash->AttachTo(muzzleFlashEmitter.Get());
        flash->GetTransform().SetPose(muzzleFlashEmitter->Position(), muzzleFlashEmitter->Rotation());
    });
}

// ---- heat

const game::SprayConfiguration& TestWeapon::CurrentSprayConfiguration() const {
    return _isManualAim ? ManualAimSprayConfiguration : SprayConfiguration;
}
float TestWeapon::NormalizedSpread() const {
    return CurrentSprayConfiguration().heatToSpreadProgress.Evaluate(_normalizedHeat);
}
bool TestWeapon::IsReadyForCooling() const { return Clock::Time() - _lastShoot >= coolDelay; }

void TestWeapon::SetHeat(int heat) {
    _heat = heat;
    const int most = CurrentSprayConfiguration().shootsToMaxHeat;
    _normalizedHeat = heat == 0   ? 0
                      : most <= 0 ? 1
                                  : std::min(static_cast<float>(heat) / static_cast<float>(most), 1.0f);
}

Vector2 TestWeapon::Recoil() const {
    if (_heat == 0) return Vector2{0};
    constexpr float Share = 1 / 60.0f;
    const game::SprayConfiguration& spray = CurrentSprayConfiguration();
    const float heat = static_cast<float>(_heat) / static_cast<float>(ammoClipCapacity);
    return {spray.xAxisSpray.Evaluate(heat) * spray.xAxisMultiplier * Share,
            -spray.yAxisSpray.Evaluate(heat) * spray.yAxisMultiplier * Share};
}

void TestWeapon::UpdateHeat() {
    if (_accumulatedRecoil != Vector2{0}) {
        const float length = glm::length(_accumulatedRecoil);
        const float most = CurrentSprayConfiguration().coolSpeed * Clock::Delta();
        const Vector2 step = length > most ? _accumulatedRecoil * (most / length) : _accumulatedRecoil;
        if (_recoil != nullptr) _recoil->ApplyRecoil(-step);
        _accumulatedRecoil -= step;
    }
    if (!IsReadyForCooling()) {
        _coolingDuration = 0;
    } else if (_oneBulletCoolingDuration <= 0) {
        SetHeat(0);
    } else {
        _coolingDuration += Clock::Delta();
        const int cooled = static_cast<int>(_coolingDuration / _oneBulletCoolingDuration);
        _coolingDuration -= static_cast<float>(cooled) * _oneBulletCoolingDuration;
        SetHeat(std::max(_heat - cooled, 0));
    }
}

void TestWeapon::OnReturn() {
    if (_recoil != nullptr) _recoil->ApplyRecoil(-_accumulatedRecoil);
    _recoil = nullptr;
    _accumulatedRecoil = Vector2{0};
}

// ---- how it is held

void TestWeapon::SetModelProjectileVisibility(bool isVisible) {
    for (const Ref<SceneObject>& part : hideGameObjectsOnShoot) {
        if (part) part->SetActive(isVisible);
    }
}

const std::optional<UnitAnimationsStyleConfig>& TestWeapon::GetBattleStyleConfig(const IUnit& holder) const {
    return overrideForPlayer && holder.IsPlayer() ? battleAnimationStyleConfigPlayer : battleAnimationStyleConfig;
}
UnitAnimationsStyle TestWeapon::GetRelaxAnimationStyle(const IUnit& holder) const {
    const auto& own = relaxAnimationStyleConfig ? relaxAnimationStyleConfig : GetBattleStyleConfig(holder);
    return {own.value_or(UnitAnimationsStyleConfig{}), UnitAnimationStyleType::Relax};
}
UnitAnimationsStyle TestWeapon::GetBattleAnimationStyle(const IUnit& holder) const {
    const auto& battle = GetBattleStyleConfig(holder);
    const auto& own = battle ? battle : relaxAnimationStyleConfig;
    return {own.value_or(UnitAnimationsStyleConfig{}), UnitAnimationStyleType::Battle};
}

Transform* TestWeapon::supportHandIKTargetOffset() {
    if (!_handIKTargetOffset && handIKTarget) {
        _handIKTargetOffset = &SceneObject::Create("Offset", handIKTarget.Get())->GetTransform();
    }
    return _handIKTargetOffset.Get();
}

}  // namespace game
