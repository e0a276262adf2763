#pragma once
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Type.h"
#include "engine/scene/Component.h"

namespace game {
using namespace engine;

class CarController;
class VehicleController;

/// Base of the player's controls, camera and instruments in a scene made only for driving. Switched on while he has a
/// vehicle.
class InitializePlayer : public Component {
public:
    Ref<VehicleController> TargetVehicle;  // the one he starts with; may be missing

    VehicleController* Vehicle() const { return _vehicle.Get(); }
    CarController* Car() const;  // nullptr: his vehicle isn't a car
    bool IsInitialized() const { return _isInitialized; }
    virtual bool Initialize(VehicleController* vehicle);
    virtual void Uninitialize();

protected:
    void OnStart() override;

private:
    Ref<VehicleController> _vehicle;
    bool _isInitialized = false;

    DESCRIBED(InitializePlayer)
};

/// The player of a scene made only for driving.
class VehiclePlayerController : public InitializePlayer {
public:
    std::vector<Ref<InitializePlayer>> InitializeObjects;  // follow him from car to car
    bool NeedAddAudiolistinerToCar = false;
    std::vector<std::string> Instruments;  // windows that show or drive his vehicle

    static VehiclePlayerController* Instance();  // nullptr: there is none
    static VehiclePlayerController* GetOrCreatePlayerController();
    Event<CarController*>& OnExitAction() { return _onExitAction; }
    bool CanExitFromCar() const { return _canExitFromCar; }
    bool Initialize(VehicleController* vehicle) override;
    void Uninitialize() override;
    void EnterInCar(CarController* car);
    void ExitFromCar();
    void SetWorldPos(const Transform& place);

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    Event<CarController*> _onExitAction;
    std::vector<Ref<SceneObject>> _canvases;  // of his instruments
    bool _canExitFromCar = false;

    DESCRIBED(VehiclePlayerController)
};

}  // namespace game
