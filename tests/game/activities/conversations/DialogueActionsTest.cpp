#include "game/activities/conversations/DialogueActions.h"

#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

//        who is talked to
//   hero ------> x       the camera looks at the middle from the right, 10° farther round
TEST(DialogueActionsTest, TheCameraStandsBesideThoseWhoTalk) {
    SceneObject* partner = SceneObject::Create("Partner");
    partner->GetTransform().SetPosition({4, 1, 0});
    SetCameraToDialogueAction camera;
    camera.interactableObjectAnchor = &partner->GetTransform();
    const Vector3 hero{0, 0, 0};
    EXPECT_LT(Distance(camera.CameraPosition(hero), {2 - 3 * 0.173648f, 3.5f, -3 * 0.984808f}), 1e-3f);
    EXPECT_LT(Distance(camera.CameraTargetPosition(hero), {2, 1.5f, 0}), 1e-3f);
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
