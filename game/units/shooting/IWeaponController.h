/*
 * The contract for whatever handles a unit's weapon: equipping, aiming, shooting and reloading it.
 * Callers give orders through the methods and follow the results through the events, so they don't
 * depend on a concrete controller. The rounds themselves are reached through a separate ammo
 * controller.
 */
#pragma once
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "game/camera/CameraType.h"
#include "game/common/scene/ISimplifyCalculationHandler.h"
#include "game/metagame/entities/EquipWeaponReason.h"

namespace game {
using namespace engine;

// Declarations are enough here, as these types appear only behind pointers and references. Code
// that uses their members must include their headers itself.
class IAmmoController;
class IUnit;
class TestWeapon;
struct WeaponId;

class IWeaponController : public ISimplifyCalculationHandler {
public:
    virtual Event<float>& OnStartReload() = 0;  // its duration, seconds
    virtual Event<>& OnCompleteReload() = 0;
    virtual Event<>& OnWeaponUpdate() = 0;  // another weapon, or aiming started or ended
    virtual Event<TestWeapon*>& OnEquipWeapon() = 0;
    virtual Event<TestWeapon*>& OnUnequipWeapon() = 0;  // before it returns to its pool
    virtual Event<>& OnWeaponShoot() = 0;
    virtual Event<const std::string&, const std::string&, EquipWeaponReason>& OnSwitchWeapon() = 0;  // old id, new id
    virtual IAmmoController* AmmoController() const = 0;
    // Check this for nullptr before using the weapon; the play scripts' weapon query does so
    // before it asks the ammo controller for rounds too.
    virtual TestWeapon* CurrentActiveWeapon() const = 0;  // nullptr: none
    virtual bool HasWeapon() const = 0;
    virtual bool IsAiming() const = 0;
    virtual bool IsReload() const = 0;
    virtual IUnit* Unit() const = 0;
    virtual void SetMissChance(float chance) = 0;  // 0 to 1
    virtual void Equip(const WeaponId& weaponId, EquipWeaponReason reason, bool forceEquip = false) = 0;
    virtual void HideWeapon() = 0;
    virtual void ShowWeapon() = 0;
    virtual void StartReload() = 0;
    virtual void UnequipCurrentWeapon() = 0;
    virtual bool TryShoot() = 0;
    virtual void SetAimTarget(Vector3 point) = 0;
    virtual void SetAim(bool isAim, CameraType aimCamera) = 0;
    virtual void SetAimBlock(bool isBlocked) = 0;
    virtual void ObtainPersistentWeapon(const WeaponId& weaponId, int ammoAmount) = 0;
    virtual void ObtainWeapon(const WeaponId& weaponId, int ammoAmount) = 0;
};

}  // namespace game
