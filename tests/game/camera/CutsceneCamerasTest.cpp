#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/camera/SingleCamera.h"
#include "engine/loop/FrameLoop.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"

namespace game {
namespace {

using namespace engine;

struct CutsceneCamerasTest : testing::Test {
    void TearDown() override { FrameLoop::Reset(); }
    static SceneObject* Read(std::string_view text) {
        std::vector<bool> wasActive;
        return Templates::Read(text, "Test", wasActive).at(0);
    }
    static SceneObject* Wall(Vector3 at, Vector3 size) {
        SceneObject* wall = SceneObject::Create("Wall");
        wall->SetLayer(6);
        wall->GetTransform().SetPosition(at);
        wall->Add<BoxCollider>()->SetSize(size);
        return wall;
    }
};

TEST_F(CutsceneCamerasTest, AFinishingMoveIsNotSeenFromInsideAWall) {
    SceneObject* camera = Read(R"({"name": "Camera", "components": [
        {"$type": "SafeFatalityCameraController", "sphereCenter": "Camera/Middle", "sphereRadius": 0.5, "obstacleLayerMask": 64}],
        "children": [{"name": "Middle"}]})");
    Wall({0, -0.5f, 0}, {10, 1, 10});  // the ground
    SceneObject* wall = Wall({0, 1, 0.6f}, {4, 3, 0.4f});
    camera->SetActive(true);
    EXPECT_FALSE(camera->IsActive());
    wall->DestroyNow();
    camera->SetActive(true);
    EXPECT_TRUE(camera->IsActive());
}

TEST_F(CutsceneCamerasTest, TheNextCameraKeepsTheCrosshairsTarget) {
    SceneObject* hero = SceneObject::Create("Hero");
    SceneObject* wall = Wall({0, 0, 10.5f}, {4, 4, 1});
    SceneObject* before = SceneObject::Create("Before");
    auto* from = before->Add<SingleCamera>();
    from->UpdateState({0, 1, 0}, 0.1f);
    SceneObject* after = Read(R"({"name": "After", "position": [10, 0, 0], "components": [
        {"$type": "SingleCamera"}, {"$type": "LookAtCrosshairOnTransition", "layerMask": 64}]})");
    after->SetActive(true);
    auto* to = after->Get<SingleCamera>();
    to->UpdateState({0, 1, 0}, 0.1f);
    EXPECT_NEAR(Angle(to->State().RawOrientation, Quaternion{1, 0, 0, 0}), 0, 0.01f);

    to->SetFollowTarget(&hero->GetTransform());
    to->TellTransition(from, {0, 1, 0}, 0.1f);
    to->UpdateState({0, 1, 0}, 0.1f);
    EXPECT_NEAR(SignedAngle({0, 0, 1}, to->State().RawOrientation * Vector3{0, 0, 1}), -45, 0.1f);

    wall->DestroyNow();  // nothing to look at: as if there had never been a correction
    to->TellTransition(from, {0, 1, 0}, 0.1f);
    to->GetTransform().SetRotation({1, 0, 0, 0});
    to->UpdateState({0, 1, 0}, 0.1f);
    EXPECT_NEAR(Angle(to->State().RawOrientation, Quaternion{1, 0, 0, 0}), 0, 0.1f);
}

}  // namespace
}  // namespace game
