#include "game/vehicles/testdrive/InitializePlayer.h"

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Windows.h"
#include "game/vehicles/looks/VehicleSFX.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/Settings.h"
#include "game/vehicles/testdrive/CarControllerInput.h"
#include "game/vehicles/testdrive/MobileControls.h"

namespace game {

DESCRIBE(InitializePlayer, TargetVehicle)
DESCRIBE_DERIVED(VehiclePlayerController, InitializePlayer, InitializeObjects, NeedAddAudiolistinerToCar, Instruments)

CarController* InitializePlayer::Car() const { return dynamic_cast<CarController*>(_vehicle.Get()); }

void InitializePlayer::OnStart() {
    if (_isInitialized) return;
    if (TargetVehicle) {
        Initialize(TargetVehicle.Get());
    } else {
        Object().SetActive(false);
    }
}
bool InitializePlayer::Initialize(VehicleController* vehicle) {
    if (_isInitialized) Uninitialize();
    Object().SetActive(true);
    _vehicle = vehicle;
    _isInitialized = vehicle != nullptr;
    if (!_isInitialized) Log::Error("Error initialize player: Car is null");
    return _isInitialized;
}
void InitializePlayer::Uninitialize() {
    _vehicle = nullptr;
    _isInitialized = false;
    Object().SetActive(false);
}

namespace {

Ref<VehiclePlayerController> s_instance;

}  // namespace

VehiclePlayerController* VehiclePlayerController::Instance() { return s_instance.Get(); }
VehiclePlayerController* VehiclePlayerController::GetOrCreatePlayerController() {
    if (s_instance) return s_instance.Get();
    const ResourcesSettings& settings = B::ResourcesSettings();
    const SceneObject* prefab =
        GameSettings::IsMobilePlatform() ? settings.PlayerControllerPrefab_ForMobile : settings.PlayerControllerPrefab;
    if (prefab == nullptr) throw InvalidOperationError("The vehicles' settings have no player");
    return SceneObject::Clone(*prefab)->Get<VehiclePlayerController>();
}

void VehiclePlayerController::OnCreated() {
    s_instance = this;
    for (const std::string& name : Instruments) {
        _canvases.emplace_back(SceneObject::CreateCanvas(name));
        SceneObject* window = Windows::Make(name, &_canvases.back()->GetTransform(), false);
        if (auto* follower = window->Get<InitializePlayer>()) InitializeObjects.emplace_back(follower);
        if (auto* controls = window->Get<MobileUI>()) {
            controls->PlayerController = this;
            controls->UserInput = Object().GetInChildren<CarControllerInput>(true);
        }
        window->SetActive(true);
    }
}
void VehiclePlayerController::OnDestroyed() {
    for (const Ref<SceneObject>& canvas : _canvases) {
        if (canvas) canvas->Destroy();
    }
    if (Vehicle() != nullptr) Vehicle()->SetIsPlayerVehicle(false);
}

bool VehiclePlayerController::Initialize(VehicleController* vehicle) {
    if (!InitializePlayer::Initialize(vehicle)) {
        Object().Destroy();
        return false;
    }
    for (const Ref<InitializePlayer>& follower : InitializeObjects) {
        if (follower) follower->Initialize(vehicle);
    }
    vehicle->SetIsPlayerVehicle(true);
    if (NeedAddAudiolistinerToCar && vehicle->VehicleSFX) vehicle->VehicleSFX->AddStudioListiner();
    return true;
}
void VehiclePlayerController::Uninitialize() {
    if (CarController* car = Car()) {
        if (NeedAddAudiolistinerToCar && car->VehicleSFX) car->VehicleSFX->RemoveStudioListiner();
        car->StopEngine();
    }
    if (Vehicle() != nullptr) Vehicle()->SetIsPlayerVehicle(false);
    InitializePlayer::Uninitialize();
    for (const Ref<InitializePlayer>& follower : InitializeObjects) {
        if (follower) follower->Uninitialize();
    }
}

void VehiclePlayerController::EnterInCar(CarController* car) { _canExitFromCar = Initialize(car); }
void VehiclePlayerController::ExitFromCar() {
    if (!_canExitFromCar) return;
    CarController* left = Car();
    _canExitFromCar = false;
    Uninitialize();
    _onExitAction(left);
}
void VehiclePlayerController::SetWorldPos(const Transform& place) {
    GetTransform().SetPose(place.Position(), place.Rotation());
}

}  // namespace game
