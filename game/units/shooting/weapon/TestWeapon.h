#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Sprite.h"
#include "game/common/Ids.h"
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/animator/UnitAnimationsStyle.h"
#include "game/units/shooting/weapon/SprayConfiguration.h"

namespace game {

class CameraRecoil;
class IGameEventTrackSystem;
class IUnit;
class PoolsStorage;
class SignalBus;

/// A firearm in somebody's hand. It knows everything about a shot except when to fire; other code counts its
/// ammunition.
class TestWeapon : public Component {
public:
    static constexpr bool Injected = false;  // the weapon pool passes the services
    void Construct(PoolsStorage* poolsStorage, SignalBus* signalBus, IGameEventTrackSystem* gameEventTrackSystem);
    void Setup(CameraRecoil* recoil) { _recoil = recoil; }
    /// Returns false if it is too early for another shot.
    bool Shoot(IUnit* shooter, Vector3 target, float missChance);
    bool CanShoot() const;
    bool IsShooting() const { return !CanShoot(); }
    bool IsReadyForCooling() const;
    void UpdateHeat();  // once per frame while in use
    int Heat() const { return _heat; }
    void SetHeat(int heat);
    float NormalizedSpread() const;
    const game::SprayConfiguration& CurrentSprayConfiguration() const;
    void SetManualAim(bool isManualAim) { _isManualAim = isManualAim; }
    void SetModelProjectileVisibility(bool isVisible);
    void OnReturn();
    UnitAnimationsStyle GetRelaxAnimationStyle(const IUnit& holder) const;
    UnitAnimationsStyle GetBattleAnimationStyle(const IUnit& holder) const;
    /// Where the second hand grips; nullptr if the weapon has no place for it.
    Transform* supportHandIKTargetOffset();
    WeaponId Id() const { return WeaponId(id); }
    bool DisableAimAssist() const { return _disableAimAssist; }
    Event<>& OnShoot() { return _onShoot; }

    Sprite icon;
    std::string id, ammoId, category;
    Ref<Transform> projectileEmitter, muzzleFlashEmitter;
    std::string projectileKey, muzzleFlashEffectKey;  // of pools
    // Projectile and flash for NPCs, so that the player can see who is firing at him and step aside; empty: the same as
    // the player's.
    std::string npcProjectileKey, npcMuzzleFlashEffectKey;
    float damage = 0;                            // for each projectile
    std::string effectTag, hitSound;             // for the victim; empty: none
    int hitLayers = 0, targetScannerLayers = 0;  // masks
    std::vector<std::string> ignoreTags;
    bool disableAutoShoot = false;
    bool turnCameraTowardsEnemy = true;
    // While the player aims by hand:
    float aimFieldOfView = 42;                  // degrees
    float aimCameraDistance = 2.4f;             // m behind him
    float shootDelay = 0, firstShootDelay = 0;  // s
    float coolDelay = 0, coolDuration = 0;      // s; coolDuration is for a whole clip
    int projectilesShoot = 1;
    int ammoClipCapacity = 0, clipsAmount = 0;
    int weaponTypeAnimation = 1;
    bool playEquipAnimation = false;
    AnimatorTriggerInfo equipAnimation, reloadAnimation, shootAnimation;  // without a name: none
    game::SprayConfiguration SprayConfiguration, ManualAimSprayConfiguration;
    Vector3 weaponOffset{0}, weaponRotation{0};  // in the hand; degrees
    bool alignRightHandToAim = true, alignRightUpperArmToAim = true;
    bool isLeftWeapon = false, isDisabledSupportHand = false;
    Ref<Transform> aimReference, handIKTarget;
    IKLocomotionOptions freeIKOptions, strafeIKOptions;
    // If one of these is missing, the other is used instead.
    std::optional<UnitAnimationsStyleConfig> relaxAnimationStyleConfig, battleAnimationStyleConfig,
        battleAnimationStyleConfigPlayer;
    bool overrideForPlayer = false;
    std::vector<Ref<SceneObject>> hideGameObjectsOnShoot;  // the visible part of what is loaded

private:
    void SpawnBullet(IUnit* shooter, Vector3 target, float missChance);
    void SpawnProjectile(IUnit* shooter, Vector3 target, float missChance);
    void KeepMuzzleOutOfBodies(const IUnit& shooter, Vector3& from, Vector3& target) const;
    void ShowMuzzleFlash(const IUnit& shooter);
    Vector2 Recoil() const;
    const std::optional<UnitAnimationsStyleConfig>& GetBattleStyleConfig(const IUnit& holder) const;

    bool _disableAimAssist = false;
    Ref<Transform> _handIKTargetOffset;
    PoolsStorage* _poolsStorage = nullptr;
    SignalBus* _signalBus = nullptr;
    IGameEventTrackSystem* _gameEventTrackSystem = nullptr;
    float _lastShoot = 0;  // game time
    int _heat = 0;         // shots
    float _normalizedHeat = 0;
    CameraRecoil* _recoil = nullptr;
    Vector2 _accumulatedRecoil{0};  // not returned yet
    bool _isManualAim = false;
    float _coolingDuration = 0;           // s, carried over from frame to frame
    float _oneBulletCoolingDuration = 0;  // s
    Event<> _onShoot;

    DESCRIBED(TestWeapon)
};

}  // namespace game
