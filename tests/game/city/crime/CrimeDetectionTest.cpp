#include <gtest/gtest.h>

#include "engine/container/ContainerBuilder.h"
#include "engine/container/EntryPoints.h"
#include "engine/loop/FrameLoop.h"
#include "game/city/crime/Crime.h"
#include "game/city/crime/CrimeConfigSet.h"
#include "game/common/Binding.h"
#include "game/units/minds/INpcAggroStatusProvider.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

struct Foes final : Implements<INpcAggroStatusProvider> {
    bool EnemyDetectPlayer() const override { return AreThere; }
    bool AreThere = false;
};

TEST(CrimeDetectionTest, APasserByDyingWithTheLastEnemyIsNotMurdered) {
    Foes foes;
    ContainerBuilder container;
    LifetimeScopeBuilder builder(container);
    builder.Bind<INpcAggroStatusProvider>(&foes);
    Binding::Install("CrimeDetectionResolver", builder);
    const auto scope = container.Build();
    auto* police = scope->Resolve<ICrimeDetectionResolver>();
    CrimeConfigSet config;
    config.Items = {{CrimeType::KillNPC, 3}};
    const auto ignoreDeathOf = [&, hero = MakeTestUnit(true)](NpcRole victim, bool hasStars = false) {
        Crime* crime = Crime::Spawn(CrimeType::KillNPC, &config);
        crime->Metadata() = {victim, {}, false};
        crime->Setup(hero, std::make_shared<StaticCrimePosition>(Vector3{0}), 1);
        const bool isIgnored = police->CanPoliceIgnore(*crime, hasStars);
        crime->Return();
        return isIgnored;
    };
    const auto pass = [&](float seconds) {
        FrameLoop::Step(seconds);
        dynamic_cast<ITickable&>(*police).Tick();
    };
    EXPECT_FALSE(ignoreDeathOf(NpcRole::Neutral));
    foes.AreThere = true;
    pass(0.1f);
    foes.AreThere = false;
    pass(0.1f);
    EXPECT_TRUE(ignoreDeathOf(NpcRole::Neutral));
    EXPECT_FALSE(ignoreDeathOf(NpcRole::Neutral, true)) << "who is wanted already is watched";
    EXPECT_FALSE(ignoreDeathOf(NpcRole::Police));
    for (int i = 0; i < 30; ++i) pass(0.1f);
    EXPECT_FALSE(ignoreDeathOf(NpcRole::Neutral));
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
