#pragma once
#include <optional>

#include "engine/base/Quaternion.h"
#include "game/units/shooting/controllers/AbstractWeaponController.h"
#include "game/units/shooting/inventory/IWeaponInventory.h"

namespace game {

/// Ammunition for NPCs: only the clip is counted, and they never run out.
class NpcWeaponInventoryService final : public Lifetime, public IWeaponInventoryService {
public:
    Event<>& OnInventoryChanged() override { return _never; }
    Event<>& OnInventoryUpdated() override { return _never; }
    Event<const WeaponId&>& OnWeaponObtained() override { return _neverWeapon; }
    Event<const WeaponId&>& OnWeaponRemoved() override { return _neverWeapon; }
    bool IsPersistentUsed() const override { return false; }
    IPersistentWeaponInventory* PersistentInventory() const override { return nullptr; }
    void UsePersistentInventory() override {}
    void UseTemporaryInventory() override {}
    std::vector<WeaponId> GetObtainedWeapons() const override { return {}; }
    int GetAmmo() const override { return Stock; }
    int GetAmmo(const AmmoId&) const override { return Stock; }
    void SetAmmo(const AmmoId&) override {}
    void SetWeapon(const WeaponId&) override {}
    int GetAmmoInWeapon() const override { return _ammoInWeapon; }
    int GetAmmoInWeapon(const WeaponId&) const override { return _ammoInWeapon; }
    void SetAmmoInWeapon(int amount) override { _ammoInWeapon = amount; }
    void SetAmmoInInventory(int) override {}
    void Save() override {}
    void ObtainWeapon(const WeaponId&, const AmmoId&, int, int) override {}
    void RemoveWeapon(const WeaponId&) override {}

private:
    static constexpr int Stock = 100;
    int _ammoInWeapon = 0;
    Event<> _never;
    Event<const WeaponId&> _neverWeapon;
};

/// Holds the unit's own weapon. Other code decides when to aim, fire and reload.
class NPCWeaponController : public AbstractWeaponController {
public:
    static constexpr bool Injected = false;  // the unit factory passes the services
    void Construct(game::SignalBus* signalBus, IWeaponPool* weaponPool);
    void SetBaseWeaponId(const WeaponId& weaponId);  // drawn on the next update
    void UpdateWeapon(bool isFullUpdate);
    void LateUpdateWeapon(bool isFullUpdate);

    bool IsAiming() const override { return _isAim; }
    bool TryShoot() override;
    void SetAimTarget(Vector3 point) override { _aimTarget = point; }
    void SetAim(bool isAim, CameraType aimCamera) override;
    void ObtainPersistentWeapon(const WeaponId&, int) override {}
    void ObtainWeapon(const WeaponId&, int) override {}

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    bool IsAvailableHeadTrack() const override;
    Vector3 GetCurrentAimPoint() const override;
    bool IsStateAvailableToIK() const override { return !IsEquipping() && !IsReload(); }

private:
    void TryInitialize();
    void TakeBaseWeapon();
    void OnAttributesChanged();
    void KeepBarrelOffEnemy(const TestWeapon& weapon);

    bool _isAim = false;
    bool _isFirstUpdate = true;
    bool _isInitialized = false;
    Vector3 _aimTarget{0};
    Quaternion _barrelTurn{1, 0, 0, 0};
    NpcWeaponInventoryService _inventoryService;
    std::optional<WeaponId> _baseWeaponId;  // missing or empty: bare hands

    DESCRIBED(NPCWeaponController)
};

}  // namespace game
