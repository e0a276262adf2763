/*
 * Plays jumps in the running game and checks which move the surroundings turn them into: a plain
 * hop, a vault or a climb. Each test stands the player at a chosen spot, lets him settle, jumps,
 * and judges the peak height and the place where he ends up. The numbers depend on the yard's
 * layout, so moving its walls or house changes the results.
 */
#include <algorithm>

#include "engine/base/Geometry.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/units/IUnit.h"
#include "game/units/acrobatics/IAcrobatics.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

constexpr Vector3 North{0, 0, 1}, South{0, 0, -1};

/// In the yard: a low wall along z = -20, a ledge 1.9 m high behind z = -15, a house.
struct UnitAcrobaticsTest : WholeGameTest {
    void SetUp() override {
        // The base class has to start the game first, or there is nothing to resolve the player
        // from.
        WholeGameTest::SetUp();
        player = Query::Game().Resolve<IPlayerProvider>()->Player();
    }
    void Stand(Vector3 place, Vector3 forward) {
        player->Body()->Transform()->SetPosition(place);
        player->Body()->SetForward(forward);
        Step(20);
    }
    /// How high he gets during the jump.
    float Jump() {
        EXPECT_TRUE(player->Acrobatics()->TryJump());
        float highest = 0;
        // The first two steps run regardless, as the action may not be reported yet right after
        // TryJump. The limit of 200 steps keeps an endless action from hanging the test; the check
        // below then fails. The peak is an absolute height, equal to the rise only when he starts
        // at y = 0.
        for (int i = 0; i < 200 && (i < 2 || player->Acrobatics()->IsPerformAction()); ++i) {
            Step(1);
            highest = std::max(highest, player->Body()->Position().y);
        }
        EXPECT_FALSE(player->Acrobatics()->IsPerformAction());
        return highest;
    }
    IUnit* player = nullptr;
};

TEST_F(UnitAcrobaticsTest, JumpsUpWhereNothingIsInTheWay) {
    Stand({-30, 0, -26}, North);
    EXPECT_NEAR(Jump(), 1, 0.1f);
    Step(5);
    EXPECT_NEAR(Length(player->Body()->Position() - Vector3(-30, 0, -26)), 0, 0.1f);
    EXPECT_TRUE(player->Acrobatics()->TryJump());
    Step(2);
    EXPECT_FALSE(player->Acrobatics()->TryJump()) << "not from the air";
}

TEST_F(UnitAcrobaticsTest, VaultsOverLowObstacles) {
    Stand({-30, 0, -20.8f}, North);
    EXPECT_NEAR(Jump(), 0.9f, 0.15f);
    Step(20);
    // He started at z = -20.8, so this is beyond the wall's line at -20, and the next check has
    // him back on the ground.
    EXPECT_GT(player->Body()->Position().z, -19.85f);
    EXPECT_NEAR(player->Body()->Position().y, 0, 0.05f);
}

TEST_F(UnitAcrobaticsTest, DoesNotVaultOverWhatWouldSlideAway) {
    SceneObject& bench = *SceneObject::Create("Bench");
    bench.SetLayer(static_cast<int>(Layer::Destroyable));
    // Centred at 0.45 with a height of 0.9, the bench stands on the ground. He starts 0.8 m before
    // its middle, just as with the wall, so the movable body makes the difference.
    bench.GetTransform().SetPosition({-30, 0.45f, -25});
    bench.Add<BoxCollider>()->SetSize({1.8f, 0.9f, 0.5f});
    bench.Add<RigidBody>()->SetMass(45);
    Stand({-30, 0, -25.8f}, North);
    Jump();
    Step(20);
    EXPECT_LT(player->Body()->Position().z, -25);
    EXPECT_TRUE(player->State()->IsOnGround());
}

TEST_F(UnitAcrobaticsTest, PullsHimselfUpToALedge) {
    Stand({-30, 0, -15.6f}, North);
    Jump();
    Step(20);
    EXPECT_NEAR(player->Body()->Position().y, 1.9f, 0.05f);

    // Under a ceiling there isn't enough room for him up there.
    SceneObject& ceiling = *SceneObject::Create("Ceiling");
    ceiling.SetLayer(static_cast<int>(Layer::Environment));
    // The underside is at 3.2 - 0.1 = 3.1, which leaves 1.2 m above the ledge at 1.9. The slab
    // reaches from z = -15 to -13, right over the place where he would stand.
    ceiling.GetTransform().SetPosition({-30, 3.2f, -14});
    ceiling.Add<BoxCollider>()->SetSize({4, 0.2f, 2});
    Stand({-30, 0, -15.6f}, North);
    Jump();
    Step(20);
    EXPECT_NEAR(player->Body()->Position().y, 0, 0.05f);
}

TEST_F(UnitAcrobaticsTest, OnlyJumpsInFrontOfAHouse) {
    Stand({-12, 0, 12}, South);
    // The same peak as in the open yard, so the house started neither a vault nor a climb.
    EXPECT_NEAR(Jump(), 1, 0.1f);
    Step(5);
    EXPECT_NEAR(player->Body()->Position().y, 0, 0.05f);
}

}  // namespace
}  // namespace game
