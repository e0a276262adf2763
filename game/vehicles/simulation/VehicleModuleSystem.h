#pragma once
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class VehicleController;

/// An optional part that acts in each physics step.
class VehicleModule : public Component {
public:
    bool Enabled = true;  // separate from the component's own: it stays initialised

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
    Ref<game::VehicleController> VehicleController;  // if missing, the one above it
    std::vector<Ref<VehicleModule>> VehicleModules;  // if empty, those on its object

    bool TryAddModule(VehicleModule* module);  // doesn't initialise it yet
    bool TryRemoveModule(VehicleModule* module);
    /// Only applies to modules of exactly this class.
    template <class Module> void SetActiveModule(bool active) { SetActiveModule(ComponentClassOf<Module>(), active); }
    void SetActiveModule(const ComponentClass& moduleClass, bool active);
    void UpdatePhysics(float deltaTime);

protected:
    void OnStart() override;
    void OnDestroyed() override;

private:
    void FindModules();

    bool _isInitialized = false;

    DESCRIBED(VehicleModuleSystem)
};

}  // namespace game
