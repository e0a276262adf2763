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

/// What belongs to the player of a scene that consists of cars alone: his controls, his camera, his instruments. It is
/// on while he has a vehicle.
class InitializePlayer : public Component {
public:
    Ref<VehicleController> TargetVehicle;  // that he has at first; may be absent

    VehicleController* Vehicle() const { return _vehicle.Get(); }
    CarController* Car() const;  // nullptr: his vehicle is none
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

/// The player of a scene that consists of cars alone.
class VehiclePlayerController : public InitializePlayer {
public:
    std::vector<Ref<InitializePlayer>> InitializeObjects;  // that follow him from car to car
    bool NeedAddAudiolistinerToCar = false;
    std::vector<std::string> Instruments;  // windows that show his vehicle, or drive it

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
