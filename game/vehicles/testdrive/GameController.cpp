#include "game/vehicles/testdrive/GameController.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "engine/scene/Transform.h"
#include "game/vehicles/simulation/CarController.h"
#include "game/vehicles/simulation/MathExtentions.h"
#include "game/vehicles/simulation/Settings.h"
#include "game/vehicles/testdrive/InputHelper.h"

namespace game {

DESCRIBE(GameController, StartPositions, AllCars, m_SplitScreen, Player1, Player2, PlayerCar1, PlayerCar2)

void GameController::OnStart() {
    if (StartPositions.empty()) {
        for (SceneObject* place : Scene::FindAllByTag("Respawn")) StartPositions.emplace_back(&place->GetTransform());
    }
    std::erase_if(AllCars, [](const Ref<CarController>& car) { return !car; });
    AllVehicles.clear();
    for (VehicleController* vehicle : Scene::FindAll<VehicleController>()) AllVehicles.emplace_back(vehicle);
    for (CarController* car : Scene::FindAll<CarController>()) {
        const bool isKnown = std::ranges::any_of(AllCars, [car](const auto& known) { return known.Get() == car; });
        if (!isKnown) AllCars.emplace_back(car);
    }
    if (!PlayerCar1 && AllCars.empty()) {
        for (const SceneObject* vehicle : B::GameSettings().AvailableVehicles) {
            if (vehicle->Get<CarController>() == nullptr) continue;
            SceneObject* made = SceneObject::Clone(*vehicle);
            if (!StartPositions.empty())
                made->GetTransform().SetPose(StartPositions[0]->Position(), StartPositions[0]->Rotation());
            AllCars.emplace_back(made->Get<CarController>());
            AllVehicles.emplace_back(AllCars.back().Get());
            break;
        }
    }
    if (!PlayerCar1 && !AllCars.empty()) PlayerCar1 = AllCars.front();
    UpdateSelectedCars();
}

bool GameController::SplitScreen() const {
    return m_SplitScreen && InputHelper::InputSupportSplitScreen && SoundHelper::SoundSupportSplitScreen;
}

void GameController::UpdateSelectedCars() {
    Player1 = UpdateSelectedCar(Player1.Get(), PlayerCar1.Get());
    if (SplitScreen()) Player2 = UpdateSelectedCar(Player2.Get(), PlayerCar2.Get());
}
InitializePlayer* GameController::UpdateSelectedCar(InitializePlayer* player, CarController* car) {
    if (player == nullptr) player = VehiclePlayerController::GetOrCreatePlayerController();
    if (!player->Initialize(car)) return player;
    player->Object().SetName("PlayerController_" + car->VehicleName);
    Log::Info("Player for " + car->VehicleName + " is initialized");
    return player;
}

void GameController::SetNextCar() {
    if (AllCars.empty()) return;
    const auto present =
        std::ranges::find_if(AllCars, [this](const auto& car) { return car.Get() == PlayerCar1.Get(); });
    const int index = present == AllCars.end() ? 0 : static_cast<int>(present - AllCars.begin());
    const int next = MathExtentions::Repeat(index + 1, 0, static_cast<int>(AllCars.size()) - 1);
    PlayerCar1 = AllCars[static_cast<std::size_t>(next)];
    UpdateSelectedCars();
}

void GameController::RestartScene() { SceneLoading::Show(Scene::Active().Name()).Forget(); }
// Sets the clock directly, as these scenes have no services for that.
void GameController::ChangeTimeScale(float delta) {
    Clock::SetTimeScale(Clamp(Clock::TimeScale() + delta, 0.1f, 2.0f));
}

}  // namespace game
