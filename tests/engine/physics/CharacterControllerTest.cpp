/*
 * Walks a character controller over stairs, slopes, rough ground, edges and obstacles and checks
 * where it ends up. Man creates the character, and Walk moves it frame by frame while adding
 * gravity, which the controller is not given in any other way here. Walk also counts the frames
 * without ground, so a test can tell a smooth walk from small hops. A controller moves in Walk,
 * rigid bodies in Run; a test with both has to call the two in turn.
 */
#include <algorithm>

#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

struct Characters : PhysicsTest {
    CharacterController& Man(Vector3 at) {
        SceneObject& object = Empty(at);
        object.SetName("man");
        auto* man = object.Add<CharacterController>();
        man->SetRadius(0.3f);
        man->SetHeight(1.8f);
        // Half the height up, which puts the object's position at the soles: the tests compare it
        // directly with the height of the ground.
        man->SetCentre({0, 0.9f, 0});
        return *man;
    }
    /// With gravity, for this many seconds at 60 frames per second. Returns the number of frames without ground.
    int Walk(CharacterController& man, Vector3 velocity, float seconds) {
        int inAir = 0;
        for (int i = 0; i < std::lround(seconds * 60); ++i) {
            // On the ground the fall speed is held at -2 m/s, about 3 cm a frame, which presses
            // the man down instead of letting speed build up. In the air it grows by 9.81 / 60 a
            // frame.
            _fall = man.IsGrounded() ? -2 : _fall - 9.81f / 60;
            man.Move((velocity + Vector3{0, _fall, 0}) / 60.0f);
            inAir += man.IsGrounded() ? 0 : 1;
        }
        return inAir;
    }

private:
    // Kept between calls, so that a fall goes on when a test walks one frame at a time.
    float _fall = -2;
};

TEST_F(Characters, StairsUpAndDownWithoutLeavingTheGround) {
    //            __|
    //         __|
    //  i   __|          twelve steps of 17 cm
    Floor();
    for (int i = 0; i < 12; ++i) {
        const float height = 0.17f * static_cast<float>(i + 1);
        Box({0, height / 2, 7 + 0.3f * static_cast<float>(i)}, {3, height, 8});
    }
    for (const float speed : {1.4f, 4.4f, 7.0f}) {
        CharacterController& man = Man({0, 0.02f, 0});
        // Lets him settle from 2 cm up, since a single frame in the air would fail the count
        // below.
        Walk(man, {0, 0, 0}, 0.1f);
        EXPECT_EQ(Walk(man, {0, 0, speed}, 9 / speed), 0) << speed;
        EXPECT_NEAR(man.GetTransform().Position().y, 12 * 0.17f, 0.05f) << speed;
        EXPECT_EQ(Walk(man, {0, 0, -speed}, 9 / speed), 0) << speed;
        EXPECT_NEAR(man.GetTransform().Position().y, 0, 0.05f) << speed;
        Gone(man.Object());
    }
}

TEST_F(Characters, SlopesAreWalkedUpToTheirLimit) {
    Floor();
    const struct {
        float Degrees;
        bool Climbs;
    } slopes[] = {{15, true}, {30, true}, {44, true}, {50, false}, {70, false}};
    for (const auto& slope : slopes) {
        SceneObject& ramp = Box({0, 0, 12}, {6, 1, 20}, Pitch(-slope.Degrees));
        CharacterController& man = Man({0, 0.02f, 0});
        // 3 m/s for 4.5 s lead to z = 13.5. The 15 degree ramp is 0.52 m high at z = 12 and rises
        // 0.27 m per metre, so he ends at about 0.92 m, just over the 0.9 asked for.
        Walk(man, {0, 0, 3}, 4.5f);
        const Vector3 top = man.GetTransform().Position();
        if (slope.Climbs)
            EXPECT_GT(top.y, 0.9f) << slope.Degrees;
        else
            EXPECT_LT(top.y, 0.6f) << slope.Degrees;
        Walk(man, {0, 0, 0}, 2);
        if (slope.Climbs)
            EXPECT_LT(Length(man.GetTransform().Position() - top), 0.002f) << slope.Degrees;  // and stands there
        Gone(man.Object());
        Gone(ramp);
    }
}

TEST_F(Characters, GroundMadeOfTriangles) {
    // __/~\_/\~__|''  a street with kerbs and a rough hill, cut into small triangles, crossed in all directions
    const auto heightAt = [](float x, float z) {
        // A cone 4 m high around z = 30 that runs out after 16 m; kerbs 15 cm high begin 6 m from
        // the middle of the street. The same function shapes the mesh and gives the height
        // expected at the end.
        const float hill = std::max(0.0f, 4 - Length({x, 0, z - 30}) * 0.25f);
        const float kerb = std::clamp(std::abs(x) - 6, 0.0f, 0.15f);
        return hill + kerb + 0.06f * std::sin(x * 2.1f) * std::sin(z * 1.7f);
    };
    std::vector<Vector3> points;
    std::vector<std::uint32_t> triangles;
    constexpr int Side = 160;
    for (int z = 0; z <= Side; ++z)
        for (int x = 0; x <= Side; ++x) {
            const float east = static_cast<float>(x) * 0.5f - 40, north = static_cast<float>(z) * 0.5f - 20;
            points.push_back({east, heightAt(east, north), north});
            // The last row and column have points but start no square, whose other corners would
            // lie outside the grid.
            if (x == Side || z == Side) continue;
            // Points are numbered row by row, 161 to a row: x = 2, z = 1 is point 163, and the one
            // above it is 324.
            const auto corner = static_cast<std::uint32_t>(z * (Side + 1) + x), above = corner + Side + 1;
            triangles.insert(triangles.end(), {corner, above, above + 1, corner, above + 1, corner + 1});
        }
    Empty({0, 0, 0}).Add<MeshCollider>()->SetMesh(points, triangles);
    for (const float speed : {1.4f, 7.0f})
        for (int turn = 0; turn < 8; ++turn) {
            // Eight directions, 45 degrees apart. The added 0.1 turns them off the edges of the
            // triangles, which run along the axes and the diagonals.
            const float angle = static_cast<float>(turn) * 0.7854f + 0.1f;
            CharacterController& man = Man({0, heightAt(0, 20) + 0.1f, 20});
            Walk(man, {0, 0, 0}, 0.3f);
            const int inAir = Walk(man, {speed * std::sin(angle), 0, speed * std::cos(angle)}, 17 / speed);
            const Vector3 end = man.GetTransform().Position();
            EXPECT_EQ(inAir, 0) << speed << " " << turn;
            EXPECT_NEAR(Length({end.x, 0, end.z - 20}), 17, 0.7f) << speed << " " << turn;
            EXPECT_NEAR(end.y, heightAt(end.x, end.z), 0.12f) << speed << " " << turn;
            Gone(man.Object());
        }
}

TEST_F(Characters, WallsCornersAndHighSteps) {
    //  ______
    //   ->i |      along the wall, and still in the corner
    Floor();
    Box({0, 2, 5}, {20, 4, 1});
    Box({5, 2, 0}, {1, 4, 20});
    Box({-5, 0.25f, 0}, {1, 0.5f, 9});
    CharacterController& man = Man({0, 0.02f, 0});
    Walk(man, {2, 0, 2}, 5);
    // The wall faces are at 4.5 in both directions, less the radius of 0.3.
    EXPECT_NEAR(man.GetTransform().Position().x, 4.2f, 0.03f);
    EXPECT_NEAR(man.GetTransform().Position().z, 4.2f, 0.03f);
    EXPECT_TRUE(man.IsGrounded());
    Walk(man, {-3, 0, -1}, 5);
    // The low wall's face is at -4.5, so he stops at -4.2. Half a metre is too high a step, hence
    // the height of 0 below.
    EXPECT_NEAR(man.GetTransform().Position().x, -4.2f, 0.03f);
    EXPECT_NEAR(man.GetTransform().Position().y, 0, 0.01f);
}

TEST_F(Characters, OffTheRoofItFallsAndLands) {
    Floor();
    Box({0, 1.5f, 0}, {4, 3, 4});
    CharacterController& man = Man({0, 3.02f, 0});
    Walk(man, {0, 0, 0}, 0.2f);
    EXPECT_TRUE(man.IsGrounded());
    // 0.58 s at 60 frames a second are 35 frames. The edge is 2 m away and reached after 0.67 s,
    // so the landing falls well within the 2 s.
    EXPECT_NEAR(Walk(man, {0, 0, 3}, 2), 35, 5);  // 3 m take 0.58 s when it leaves the edge at 2 m/s
    EXPECT_TRUE(man.IsGrounded());
    EXPECT_NEAR(man.GetTransform().Position().y, 0, 0.05f);
}

TEST_F(Characters, PushesNothingAndReportsTouches) {
    //  i -> [crate]
    Floor();
    RigidBody& crate = Crate({0, 0.5f, 3}, 5);
    Witness* witness = crate.Object().Add<Witness>();
    CharacterController& man = Man({0, 0.02f, 0});
    struct Listener : Lifetime {
        int Crates = 0;
        void Hear(const ControllerHit& hit) { Crates += hit.Other->Body() != nullptr ? 1 : 0; }
    } listener;
    man.OnHit().Add({&listener, &Listener::Hear});
    for (int i = 0; i < 120; ++i) {
        Walk(man, {0, 0, 3}, 1 / 60.0f);
        Run(0.02f);
    }
    EXPECT_NEAR(crate.Position().z, 3, 0.01f);
    EXPECT_NEAR(man.GetTransform().Position().z, 2.2f, 0.03f);
    EXPECT_GT(listener.Crates, 10);
    EXPECT_NE(witness->Take().find("hit by man"), std::string::npos);
    // Switched off, it doesn't exist for others, and doesn't move.
    RayHit hit;
    // The ray ends at z = 2.3, short of the crate's face at 2.5, so the man at 2.2 is the only
    // thing it can hit.
    EXPECT_EQ(Physics::Raycast({0, 1, -5}, {0, 0, 1}, 7.3f, ~0u, {&hit, 1}), 1);
    man.SetEnabled(false);
    EXPECT_EQ(Physics::Raycast({0, 1, -5}, {0, 0, 1}, 7.3f, ~0u, {&hit, 1}), 0);
    EXPECT_FALSE(man.IsGrounded());
}

TEST_F(Characters, SlidesOutOfAnotherWithoutJumping) {
    Floor();
    CharacterController& man = Man({0, 0.02f, 0});
    Man({0.05f, 0.02f, 0});
    Vector3 last = man.GetTransform().Position();
    float longestStep = 0;
    for (int i = 0; i < 60; ++i) {
        Walk(man, {0, 0, 0}, 1 / 60.0f);
        longestStep = std::max(longestStep, Length(man.GetTransform().Position() - last));
        last = man.GetTransform().Position();
    }
    EXPECT_LT(longestStep, 0.05f);
    // The other man stands still at 0.05. Two radii make 0.6 m, so this one has to end left of
    // -0.5, with 5 cm of tolerance.
    EXPECT_LT(last.x, 0.05f - 2 * man.Radius() + 0.05f);
}

TEST_F(Characters, IsMovedOutOfSolids) {
    Floor();
    Box({0, 1, 0}, {2, 2, 2});
    CharacterController& man = Man({0, -0.1f, 0.95f});
    Walk(man, {0, 0, 0}, 0.5f);
    // He starts 5 cm inside the face at z = 1 and 10 cm under the floor. Without any walking speed
    // he has to be pushed out to 1 + 0.3 m.
    EXPECT_GT(man.GetTransform().Position().z, 1.27f);
    EXPECT_NEAR(man.GetTransform().Position().y, 0, 0.02f);
}

}  // namespace
}  // namespace engine
