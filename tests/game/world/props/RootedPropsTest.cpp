#include "game/world/props/RootedProps.h"

#include "tests/engine/physics/PhysicsTest.h"

namespace game {
namespace {

struct FelledTrees : PhysicsTest {};

TEST_F(FelledTrees, StayDown) {
    Floor();
    SceneObject& tree = Empty({0, 0, 0});
    auto* trunk = tree.Add<CapsuleCollider>();
    trunk->SetCentre({0, 2, 0});
    trunk->SetRadius(0.3f);
    trunk->SetHeight(4);
    tree.Add<RootedProps>()->Uproot({0, 0, 5});
    Run(4);
    EXPECT_LT((tree.Get<RigidBody>()->Rotation() * Vector3{0, 1, 0}).y, 0.2f);
}

}  // namespace
}  // namespace game
