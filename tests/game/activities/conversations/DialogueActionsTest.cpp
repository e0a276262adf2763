/*
 * Checks the dialogue actions that place the camera, move and turn the speakers and switch the
 * controls off and on. The camera test needs just two positions. The other plays its actions one
 * after another in a running game, each starting from where the last one left the hero and the
 * thug.
 */
#include "game/activities/conversations/DialogueActions.h"

#include <gtest/gtest.h>

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "tests/game/units/FightTest.h"

namespace game {
namespace {

//        the partner
//   hero ------> x       the camera looks at the middle from the right, turned by another 10°
TEST(DialogueActionsTest, TheCameraIsBesideTheSpeakers) {
    SceneObject* partner = SceneObject::Create("Partner");
    partner->GetTransform().SetPosition({4, 1, 0});
    SetCameraToDialogueAction camera;
    camera.interactableObjectAnchor = &partner->GetTransform();
    const Vector3 hero{0, 0, 0};
    // The middle is {2, 0.5, 0}. The camera is 3 m above it and 3 m to the side, turned by 10°,
    // with sin 10° = 0.173648 and cos 10° = 0.984808; it looks at a point 1 m above the middle.
    EXPECT_LT(Distance(camera.CameraPosition(hero), {2 - 3 * 0.173648f, 3.5f, -3 * 0.984808f}), 1e-3f);
    EXPECT_LT(Distance(camera.CameraTargetPosition(hero), {2, 1.5f, 0}), 1e-3f);
    FrameLoop::Reset();
}

TEST_F(FightTest, SpeakersFaceEachOther) {
    // The task isn't awaited, so the frames have to cover the action: 40 frames, 0.67 s, for a
    // turn of 0.5 s.
    const auto play = [this](DialogueAction& action, int frames) {
        action.OnInitialize(Query::Game());
        action.InitializeUnit(thug);
        action.InvokeAsync({}).Forget();
        Step(frames);
    };
    const auto looksAt = [](const IUnit& who, const IUnit& other) {
        // A cosine of 0.99 allows about 8° of error.
        return Dot(who.Body()->Forward(), Normalized(other.Body()->Position() - who.Body()->Position())) > 0.99f;
    };
    SetActiveUi hide, show;
    show.ActivateUI = true;
    play(hide, 2);
    EXPECT_TRUE(hero->State()->DisableMovementInput());

    hero->State()->Attributes()->TryApply(UnitAttributesUtility::Crouch);
    TeleportPlayerToTargetAction come;
    come.distanceToObject = 2;
    play(come, 2);
    EXPECT_NEAR(Distance(hero->Body()->Position(), thug->Body()->Position()), 2, 0.2f);
    EXPECT_FALSE(Has(*hero, UnitAttributesUtility::Crouch));

    thug->Body()->Transform()->SetForward({1, 0, 0});
    TurnInfluencerToTargetAction turnHero;
    TurnToInfluencerAction turnThug;
    turnHero.duration = turnThug.duration = 0.5f;
    play(turnHero, 40);
    play(turnThug, 40);
    EXPECT_TRUE(looksAt(*hero, *thug));
    EXPECT_TRUE(looksAt(*thug, *hero));

    play(show, 2);
    EXPECT_FALSE(hero->State()->DisableMovementInput());
}

}  // namespace
}  // namespace game
