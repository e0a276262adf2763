#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class VehicleController;

/// Something more that a vehicle does in each physics step.
class VehicleModule : public Component {
public:
    bool Enabled = true;  // its own flag: it stays initialised

    virtual void UpdatePhysics(float deltaTime) = 0;
    virtual void Initialize(VehicleController* vehicle) { Vehicle = vehicle; }
    virtual void Dispose() {}

protected:
    Ref<VehicleController> Vehicle;

private:
    DESCRIBED(VehicleModule)
};

class VehicleModuleSystem : public Component {
public:
    Ref<game::VehicleController> VehicleController;  // else the one above it
    std::vector<Ref<VehicleModule>> VehicleModules;  // left out: those on its object

    bool TryAddModule(VehicleModule* module);  // not initialised yet
    bool TryRemoveModule(VehicleModule* module);
    /// Of exactly this class.
    template <class Module> void SetActiveModule(bool active) { SetActiveModule(ComponentClassOf<Module>(), active); }
    void SetActiveModule(const ComponentClass& moduleClass, bool active);
    void UpdatePhysics(float deltaTime);

protected:
    void OnStart() override;
    void OnDestroyed() override;

private:
    bool _isInitialized = false;

    DESCRIBED(VehicleModuleSystem)
};

}  // namespace game
