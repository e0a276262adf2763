/*
 * Checks which step sound belongs to a point on the ground: a painted patch decides where it
 * covers the point, otherwise the tag of the floor does. Three separate floors and one
 * half-covered with grass give the four cases.
 */
#include "game/units/animator/Footsteps.h"

#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

SceneObject* MakeFloor(float x, const char* tag, int layer = static_cast<int>(Layer::Environment)) {
    SceneObject* floor = SceneObject::Create("Floor");
    floor->SetTag(tag);
    floor->SetLayer(layer);
    // The box is 1 m high, so its top lies at y = 0, where the steps are asked for.
    floor->GetTransform().SetPosition({x, -0.5f, 0});
    floor->Add<BoxCollider>()->SetSize({10, 1, 10});
    return floor;
}

TEST(FootstepsTest, MatchTheGround) {
    SceneObject* ground = MakeFloor(0, "Stone");
    ShapeModel model;
    model.Patches.push_back({.Look = Surface::Grass,
                             .Points = {{-5, 1, -5}, {0, 1, -5}, {0, 1, 5}, {-5, 1, 5}},
                             .Triangles = {0, 2, 1, 0, 3, 2}});
    SceneObject::Create("Lawn", &ground->GetTransform())->Add<ShapeRenderer>()->SetModel(&model);
    MakeFloor(20, "Wood");
    // This floor is on the car layer, so the lookup must not be limited to the environment.
    MakeFloor(40, "Vehicle", static_cast<int>(Layer::Car));
    FrameLoop::Step(0.02f);
    EXPECT_EQ(Footsteps::SoundAt({-2, 0, 3}), "StepGrass");
    EXPECT_EQ(Footsteps::SoundAt({2, 0, 3}), "StepAsphalt");
    EXPECT_EQ(Footsteps::SoundAt({20, 0, 0}), "StepWood");
    EXPECT_EQ(Footsteps::SoundAt({40, 0, 0}), "StepMetal");
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
