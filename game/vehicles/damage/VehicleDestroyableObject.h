#pragma once
#include "game/common/effects/EffectPreset.h"
#include "game/units/damage/DestroyableProps.h"

namespace game {

class ICarAI;
class ICarPool;
class IVehicle;
class IWeaponAgainstVehicleConfiguration;
class SignalBus;

/// A car worn down by crashes and shots until it explodes with everyone in it.
class VehicleDestroyableObject : public DestroyableProps {
public:
    void Construct(SignalBus* signalBus, ICarPool* carPool,
                   IWeaponAgainstVehicleConfiguration* weaponAgainstVehicleConfiguration);

    bool IsVehicle() const override { return true; }
    void Initialize(Vector3 position, Quaternion rotation) override;
    void OnPhysicsStep();                // called by its AI; a car without one detects the steps itself
    void SetInteraction(bool isActive);  // false: nothing can move or damage it
    bool IsSparedByTornados() const { return _isSparedByTornados; }
    void SetIsSparedByTornados(bool isSpared) { _isSparedByTornados = isSpared; }
    void TakeHit(DamageObject* damage) override;
    void StartDestroyActions() override;

protected:
    void OnFixedUpdate() override;
    void OnRestore() override;
    void OnDestroyed() override;
    void OnContactStarted(const Contact& collision) override;
    float DamageOf(const DamageObject& hit) const override;

private:
    float _impactForceMultiplier = 5;
    bool _needRestoreTransform = false;  // a repaired car returns to its original place
    EffectPreset _collisionEffect;
    std::uint32_t _ignoreCollisionMask = 0;  // layers it drives through as if they weren't there
    SignalBus* _signalBus = nullptr;
    ICarPool* _carPool = nullptr;
    IWeaponAgainstVehicleConfiguration* _weaponAgainstVehicleConfiguration = nullptr;
    Vector3 _cacheVelocity{0};
    ICarAI* _carAI = nullptr;  // nullptr: it only drives with someone in it
    IVehicle* _vehicle = nullptr;
    float _collisionDamageRatio = 0;
    bool _isSparedByTornados = false;

    DESCRIBED(VehicleDestroyableObject)
};

}  // namespace game
