#include "game/vehicles/looks/LightObject.h"

#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "engine/render/Material.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

TEST(LightObjectTest, ALampThatBrokeWhileItWasLitShinesAgainOnceItIsWhole) {
    const Material dark, lit, broken;
    SceneObject* object = SceneObject::Create("Lamp", nullptr, false);
    auto* renderer = object->Add<ShapeRenderer>();
    renderer->SetMaterial(0, &dark);
    auto* lamp = object->Add<LightObject>();
    lamp->OnLightMaterial = &lit;
    lamp->BrokenGlassMaterial = &broken;
    object->SetActive(true);
    FrameLoop::Step(0.1f);
    EXPECT_EQ(renderer->MaterialAt(0), &dark);

    lamp->Switch(true, false);
    EXPECT_EQ(renderer->MaterialAt(0), &lit);
    lamp->Kill();
    EXPECT_EQ(renderer->MaterialAt(0), &broken);
    lamp->RestoreObject();
    EXPECT_EQ(renderer->MaterialAt(0), &lit);
    lamp->Switch(false, false);
    EXPECT_EQ(renderer->MaterialAt(0), &dark);
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
