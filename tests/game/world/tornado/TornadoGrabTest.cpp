#include "engine/base/Geometry.h"
#include "engine/physics/RigidBody.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/world/tornado/TornadoGrabControllers.h"
#include "game/world/tornado/TornadoSettings.h"
#include "tests/game/units/FightTest.h"

namespace game {
namespace {

using TornadoGrabTest = FightTest;

TEST_F(TornadoGrabTest, APersonWhirledRoundStaysInOnePiece) {
    constexpr float Radius = 4.5f, Speed = 2.6f, Rise = 2, Seconds = 0.02f, LongestReach = 1.3f;  // m, rad/s, m/s, s, m
    const TornadoSettings settings{.TornadoForce = 24, .UnitDamagePerSecond = 0};
    const auto grab = MakeShared<UnitTornadoGrabController>(*thug, settings);
    const Vector3 start = grab->ObjectPosition();
    float farthest = 0;
    for (float time = 0; time < 2; time += Seconds) {
        const float angle = Speed * time;
        grab->Simulate(start + Vector3{Radius * std::sin(angle), Rise * time, Radius * std::cos(angle)}, Seconds);
        Step(1);
        for (const RigidBody* limb : thug->Animator()->Ragdoll()->BodyParts()) {
            farthest = std::max(farthest, Distance(limb->Position(), grab->ObjectPosition()));
        }
    }
    EXPECT_LT(farthest, LongestReach);
}

}  // namespace
}  // namespace game
