#pragma once
#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/Geometry.h"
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

/// Updates the car, like the cars' manager does.
struct Stepper : Component {
    Ref<CarVehicleController> Car;

protected:
    void OnUpdate() override { Car->UpdateView(Clock::Delta()); }
    void OnFixedUpdate() override { Car->OnUpdatePhysic(true, Clock::Delta()); }
};

struct CarTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }

    static void LayGround(float height = 0) {
        SceneObject* ground = SceneObject::Create("Ground", nullptr, false);
        ground->SetLayer(static_cast<int>(Layer::Environment));
        ground->Add<BoxCollider>()->SetSize({400, 1, 400});
        ground->GetTransform().SetPosition({0, height - 0.5f, 0});
        ground->SetActive(true);
    }
    CarVehicleController& Park(const char* kind, float height = 0) {
        LayGround(height);
        SceneObject* object = Templates::Make(kind, nullptr, false);
        object->GetTransform().SetPosition({0, height, 0});
        object->SetActive(true);
        auto& car = *object->Get<CarVehicleController>();
        SceneObject::Create("Stepper")->Add<Stepper>()->Car = &car;
        Wait(0.1f);
        return car;
    }
    /// With simulated wheels, as for the player.
    CarVehicleController& Drive(const char* kind) {
        CarVehicleController& car = Park(kind);
        car.WakeUp();
        car.Drive()->SetSimplify(false);
        Wait(0.5f);
        return car;
    }
    static void Wait(float seconds) {
        for (int i = 0; i < std::lround(seconds * 60); ++i) FrameLoop::Step(1 / 60.0f);
    }
    /// Seconds until it reaches this speed, at full throttle.
    static float Reach(CarVehicleController& car, float kmh) {
        car.VehicleInput()->SetInput(1, 0, 0);
        float time = 0;
        for (; car.Speed() * 3.6f < kmh && time < 30; time += 1 / 60.0f) FrameLoop::Step(1 / 60.0f);
        return time;
    }
    static float HeadingOf(const CarVehicleController& car) { return ToEuler(car.Drive()->Rotation()).y; }
};

}  // namespace game
