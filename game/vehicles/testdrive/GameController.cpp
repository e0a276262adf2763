#include "game/vehicles/testdrive/GameController.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "engine/scene/Transform.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/VehiclePackageSettings.h"

namespace game {

DESCRIBE(GameController, StartPositions, AllCars, PlayerCar1, Player1)

void GameController::OnStart() {
    if (StartPositions.empty()) {
        for (SceneObject* place : Scene::FindAllByTag("Respawn")) StartPositions.emplace_back(&place->GetTransform());
    }
    std::erase_if(AllCars, [](const Ref<CarController>& car) { return !car; });
    for (CarController* car : Scene::FindAll<CarController>()) {
        const bool isKnown = std::ranges::any_of(AllCars, [car](const auto& known) { return known.Get() == car; });
        if (!isKnown) AllCars.emplace_back(car);
    }
    if (!PlayerCar1 && AllCars.empty()) {
        for (const SceneObject* vehicle : VehiclePackageSettings::Get().AvailableVehicles) {
            if (vehicle->Get<CarController>() == nullptr) continue;
            SceneObject* made = SceneObject::Clone(*vehicle);
            if (!StartPositions.empty())
                made->GetTransform().SetPose(StartPositions[0]->Position(), StartPositions[0]->Rotation());
            AllCars.emplace_back(made->Get<CarController>());
            break;
        }
    }
    if (!PlayerCar1 && !AllCars.empty()) PlayerCar1 = AllCars.front();
    UpdateSelectedCars();
}

void GameController::UpdateSelectedCars() {
    if (!Player1) Player1 = VehiclePlayerController::GetOrCreatePlayerController();
    if (!Player1->Initialize(PlayerCar1.Get())) return;
    Player1->Object().SetName("PlayerController_" + PlayerCar1->VehicleName);
    Log::Info("Player for " + PlayerCar1->VehicleName + " is initialized");
}

void GameController::SetNextCar() {
    if (AllCars.empty()) return;
    const auto present =
        std::ranges::find_if(AllCars, [this](const auto& car) { return car.Get() == PlayerCar1.Get(); });
    const std::size_t index = present == AllCars.end() ? 0 : static_cast<std::size_t>(present - AllCars.begin());
    PlayerCar1 = AllCars[(index + 1) % AllCars.size()];
    UpdateSelectedCars();
}

void GameController::RestartScene() { SceneLoading::Start(Scene::Active().Name(), SceneMode::Single); }
// Such a scene has no services, and so none that would do it.
void GameController::ChangeTimeScale(float delta) {
    Clock::SetTimeScale(Clamp(Clock::TimeScale() + delta, 0.1f, 2.0f));
}

}  // namespace game
