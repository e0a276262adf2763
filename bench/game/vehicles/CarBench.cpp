#include <benchmark/benchmark.h>

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "game/vehicles/CarVehicleController.h"
#include "game/vehicles/IVehicleInput.h"
#include "game/vehicles/simulation/CarController.h"

namespace game {
namespace {

/// The cars' own work in one physics step, without simulating their bodies.
void DriveCars(benchmark::State& state, int count, bool isSimple) {
    FrameLoop::Reset();
    SceneObject* ground = SceneObject::Create("Ground", nullptr, false);
    ground->SetLayer(static_cast<int>(Layer::Environment));
    ground->Add<BoxCollider>()->SetSize({400, 1, 400});
    ground->GetTransform().SetPosition({0, -0.5f, 0});
    ground->SetActive(true);
    std::vector<CarVehicleController*> cars;
    for (int i = 0; i < count; ++i) {
        SceneObject* object = Templates::Make("SaloonCar", nullptr, false);
        object->GetTransform().SetPosition({static_cast<float>(i * 4 - 80), 0, -180});
        object->SetActive(true);
        cars.push_back(object->Get<CarVehicleController>());
        cars.back()->WakeUp();
    }
    const auto step = [&cars] {
        for (CarVehicleController* car : cars) car->OnUpdatePhysic(true, Clock::FixedStep());
    };
    FrameLoop::Step(0.02f);
    for (CarVehicleController* car : cars) {
        car->Drive()->SetSimplify(isSimple);
        car->VehicleInput()->SetInput(0.3f, 0.1f, 0);
    }
    for (auto _ : state) {
        step();
        state.PauseTiming();
        for (CarVehicleController* car : cars) car->UpdateView(0.02f);
        FrameLoop::Step(0.02f);
        state.ResumeTiming();
    }
    FrameLoop::Reset();
}
BENCHMARK_CAPTURE(DriveCars, player, 1, false)->Name("vehicles/a step of the player's car")->Iterations(1000);
BENCHMARK_CAPTURE(DriveCars, others, 40, true)->Name("vehicles/a step of 40 simple cars")->Iterations(1000);

}  // namespace
}  // namespace game
