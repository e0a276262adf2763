#pragma once
#include <memory>
#include <string>

#include "game/common/Ids.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/shooting/controllers/AbstractIKWeaponController.h"

namespace game {

class ICoroutineContainer;
class IWeaponPool;
class SignalBus;

/// Draws, hides, reloads and returns one weapon at a time. Derived classes decide how to aim and fire it.
class AbstractWeaponController : public AbstractIKWeaponController, public IWeaponController {
public:
    Event<float>& OnStartReload() override { return _onStartReload; }
    Event<>& OnCompleteReload() override { return _onCompleteReload; }
    Event<>& OnWeaponUpdate() override { return _onWeaponUpdate; }
    Event<TestWeapon*>& OnEquipWeapon() override { return _onEquipWeapon; }
    Event<TestWeapon*>& OnUnequipWeapon() override { return _onUnequipWeapon; }
    Event<>& OnWeaponShoot() override { return _onWeaponShoot; }
    Event<const std::string&, const std::string&, EquipWeaponReason>& OnSwitchWeapon() override {
        return _onSwitchWeapon;
    }
    IAmmoController* AmmoController() const override { return _ammoController.get(); }
    TestWeapon* CurrentActiveWeapon() const override { return _cachedTestWeapon; }
    bool HasWeapon() const override { return HasActiveWeapon; }
    bool IsReload() const override;
    IUnit* Unit() const override { return AbstractIKWeaponController::Unit(); }
    void SetMissChance(float chance) override { MissChance = chance; }
    void Equip(const WeaponId& weaponId, EquipWeaponReason reason, bool forceEquip = false) override;
    void HideWeapon() override;
    void ShowWeapon() override;
    void StartReload() override;
    void UnequipCurrentWeapon() override { ReturnWeapon(); }
    void SetAimBlock(bool isBlocked) override { IsAimBlocked = isBlocked; }
    void SetSimplificationLevel(int level) override { IsSimplifyCalculations = level != 0; }

    bool IsLeftHandedWeapon() const override;
    std::string CurrentWeaponId() const;  // empty: none
    bool IsEquipping() const;
    bool LockAiming() const override { return _lockAiming; }
    void SetLockAiming(bool isLocked) override;

protected:
    void Initialize(SignalBus* signalBus, IWeaponPool* weaponPool);
    virtual void CreateWeapon(const WeaponId& weaponId);
    virtual void SetupWeapon(TestWeapon&) {}
    virtual void UpdateStrafeState() {}
    virtual void Save() {}
    bool CanReload() const;
    bool IsRagdolled() const;
    void PrepareWeapon(TestWeapon& weapon);
    void ReturnWeapon();

    bool IsAimingNow() const override { return IsAiming(); }
    bool IsReloadingNow() const override { return IsReload(); }
    bool IsAvailableHeadTrack() const override;

    std::unique_ptr<IAmmoController> _ammoController;
    game::SignalBus* SignalBus = nullptr;
    float MissChance = 0;
    bool IsSimplifyCalculations = false;
    bool IsAimBlocked = false;
    bool _lockAiming = false;

private:
    Routine Reload();
    Routine PlayEquip();

    TestWeapon* _cachedTestWeapon = nullptr;
    IWeaponPool* _weaponPool = nullptr;
    ICoroutineContainer* _reloadRoutine = nullptr;
    ICoroutineContainer* _equipRoutine = nullptr;
    Event<float> _onStartReload;
    Event<> _onCompleteReload, _onWeaponUpdate, _onWeaponShoot;
    Event<TestWeapon*> _onEquipWeapon, _onUnequipWeapon;
    Event<const std::string&, const std::string&, EquipWeaponReason> _onSwitchWeapon;

    DESCRIBED(AbstractWeaponController)
};

struct WeaponAnimatorUtility {
    static void PutWeaponToSlot(IUnit* unit, TestWeapon* weapon);  // throws if anything is missing
    static void SetAnimationStyle(IUnit* unit, const TestWeapon& weapon);
};

/// Puts the weapon away for as long as this object exists.
class ReEquipWeaponHandler {
public:
    ReEquipWeaponHandler(IWeaponController* weaponController, EquipWeaponReason reason);
    ~ReEquipWeaponHandler();
    ReEquipWeaponHandler(const ReEquipWeaponHandler&) = delete;
    ReEquipWeaponHandler& operator=(const ReEquipWeaponHandler&) = delete;

private:
    IWeaponController* _weaponController;
    EquipWeaponReason _reason;
    std::string _weaponId;
};

}  // namespace game
