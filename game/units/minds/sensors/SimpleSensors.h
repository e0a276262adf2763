#pragma once
#include "game/units/minds/sensors/UnitLocalSensor.h"

namespace game {

class IWeaponController;

// An NPC's knowledge about itself.

class CurrentPositionSensor : public BaseUnitLocalSensor {
public:
    void Reset() override;

private:
    void OnInitialize() override;
    void OnUpdateSensor(float deltaTime) override;
    Vector3 _position{0};

    DESCRIBED(CurrentPositionSensor)
};

class UnitStateSensor : public BaseUnitLocalSensor {
public:
    void Reset() override;

private:
    void OnInitialize() override;
    void OnUpdateSensor(float deltaTime) override;
    bool HasReactions() const;
    bool _isAlive = false, _hasReactions = false, _isInVehicle = false;

    DESCRIBED(UnitStateSensor)
};

class WeaponInventorySensor : public BaseUnitLocalSensor {
public:
    void Reset() override;

private:
    void OnInitialize() override { Reset(); }
    void OnUpdateSensor(float deltaTime) override;
    bool _hasWeapon = false;

    DESCRIBED(WeaponInventorySensor)
};

class AmmoInventorySensor : public BaseUnitLocalSensor {
public:
    bool HasAmmoInClip() const;
    void Reset() override;

private:
    void OnInitialize() override;
    void OnUpdateSensor(float deltaTime) override;
    int _ammoInClip = 0;
    bool _hasAmmoInClip = false, _hasAmmoInInventory = false;

    DESCRIBED(AmmoInventorySensor)
};

/// Knows whether the NPC has an area to patrol.
class LocalBlackboardSensor : public BaseUnitLocalSensor {
public:
    void Reset() override;

private:
    void OnInitialize() override { Reset(); }
    void OnUpdateSensor(float deltaTime) override;
    bool _controlAreaInitialized = false;

    DESCRIBED(LocalBlackboardSensor)
};

/// Knows how tired the NPC is, from 0 to 1; doesn't increase while it rests.
class TirednessSensor : public BaseUnitLocalSensor {
public:
    Vector2 baseTirednessRange{0, 0.5f};  // the initial value, minimum and maximum
    float tiredSpeed = 0.01f;             // per second
    void Reset() override;

private:
    void OnInitialize() override { Reset(); }
    void OnUpdateSensor(float deltaTime) override;

    DESCRIBED(TirednessSensor)
};

/// Notices injuries: an injured citizen who dares to fight back stops running away.
class DamageSensor : public BaseUnitLocalSensor {
private:
    void OnInitialize() override;
    void OnHealthSubtracted(int amount);
    bool HasPossibilityAttack() const;
    bool _isSubscribed = false;

    DESCRIBED(DamageSensor)
};

}  // namespace game
