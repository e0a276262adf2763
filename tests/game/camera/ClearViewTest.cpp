#include "game/camera/ClearView.h"

#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

/// It stands behind the player's right shoulder and looks along z.
Camera* MakeCamera() {
    SceneObject* view = SceneObject::Create("view");
    view->SetTag("MainCamera");
    auto* camera = view->Add<Camera>();
    camera->FieldOfView = 60;
    camera->Shown.Middle = {0, 0.95f, 0};
    camera->Shown.HalfSize = {1.2f, 1.35f};
    camera->Shown.Depth = 0.2f;
    view->GetTransform().SetPose({0.45f, 2, -3.2f}, FromEuler({8, 0, 0}));
    return camera;
}

TEST(ClearViewTest, TurnsAwayFromWhatFillsThePicture) {
    struct Case {
        const char* What;
        Layer On;
        Vector3 Middle, Size;
        int Turns;  // 1: the camera moves to the left
    };
    for (const Case& c : {
             Case{"an empty square", Layer::Environment, {0, -1, 0}, {50, 2, 50}, 0},
             Case{"a house on the right", Layer::Environment, {6, 5, 0}, {10, 10, 40}, 1},
             Case{"a house on the left", Layer::Environment, {-5.4f, 5, 0}, {10, 10, 40}, -1},
             Case{"a house across the street", Layer::Environment, {0, 5, 20}, {40, 10, 10}, 0},
             Case{"the car he has just left", Layer::Car, {1.5f, 0.8f, -1}, {1.8f, 1.5f, 4.4f}, 1},
             Case{"a narrow lane: it's no better from anywhere else", Layer::Environment, {0, 5, 0}, {10, 10, 40}, 0},
         }) {
        FrameLoop::Reset();
        SceneObject* thing = SceneObject::Create("thing");
        thing->SetLayer(static_cast<int>(c.On));
        thing->GetTransform().SetPosition(c.Middle);
        thing->Add<BoxCollider>()->SetSize(c.Size);
        Camera* camera = MakeCamera();
        FrameLoop::Step(1 / 60.0f);
        const float turn = ClearView::FindTurn(*camera);
        EXPECT_EQ(turn > 0 ? 1 : turn < 0 ? -1 : 0, c.Turns) << c.What << ": " << turn;
        camera->Object().Destroy();
        thing->Destroy();
    }
    FrameLoop::Reset();
}

TEST(ClearViewTest, TurnsOnceAndNeverWhileTheStickIsHeld) {
    SceneObject* house = SceneObject::Create("house");
    house->SetLayer(static_cast<int>(Layer::Environment));
    house->GetTransform().SetPosition({6, 5, 0});
    house->Add<BoxCollider>()->SetSize({10, 10, 40});
    MakeCamera();
    FrameLoop::Step(1 / 60.0f);
    Unit* player = MakeTestUnit(true);
    ClearView view;
    const auto turnIn = [&](float seconds) {
        float turned = 0;
        for (float time = 0; time < seconds; time += 1 / 60.0f) turned += view.Turn(*player, false, 1 / 60.0f);
        return turned;
    };
    player->State()->SetMoveDirection({0, 1});
    EXPECT_EQ(turnIn(5), 0);
    player->State()->SetMoveDirection({0, 0});
    // The camera of this test stays where it is, so one turn after another would seem to be useful.
    const float wanted = ClearView::FindTurn(*Camera::Main());
    EXPECT_NEAR(turnIn(4.5f), wanted, 0.5f);
    turnIn(1.2f);
    player->State()->SetMoveDirection({1, 0});
    EXPECT_LT(turnIn(1), 5) << "it stops as soon as he walks on";
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
