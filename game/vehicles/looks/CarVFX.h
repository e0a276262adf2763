#pragma once
#include "engine/loop/Routine.h"
#include "game/vehicles/looks/VehicleVFX.h"

namespace game {

class CarController;
class DestroyableProps;

/// Effects of a vehicle with an exhaust and an engine that smokes when damaged.
class CarVFX : public VehicleVFX {
public:
    std::vector<Ref<ParticleSystem>> ExhaustParticles, BackFireParticles, BoostParticles;
    // Shown from this percentage of health downwards; each may be missing.
    Ref<ParticleSystem> EngineHealth75Particles, EngineHealth50Particles, EngineHealth25Particles;

    void UpdateView() override;

protected:
    void OnCreated() override;

private:
    void OnBackFire();
    void OnStartEngine(float delay);
    Routine PuffWhileStarting(float delay);
    void OnEngineHealth(float) { ShowHealth(); }
    void ShowHealth();

    Ref<CarController> _car;
    Ref<DestroyableProps> _body;

    DESCRIBED(CarVFX)
};

}  // namespace game
