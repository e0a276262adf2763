#include <gtest/gtest.h>

#include <vector>

#include "engine/container/ContainerBuilder.h"
#include "engine/container/EntryPoints.h"
#include "engine/loop/FrameLoop.h"
#include "game/city/crime/CrimeConfigSet.h"
#include "game/common/Binding.h"
#include "game/units/minds/INpcAggroStatusProvider.h"
#include "game/units/minds/sensors/ICrimeRepository.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"

namespace game {
namespace {

struct NoFoes final : Implements<INpcAggroStatusProvider> {
    bool EnemyDetectPlayer() const override { return false; }
};
struct NoCrimes final : Implements<ICrimeRepository> {
    std::span<ICrime* const> Crimes() const override { return {}; }
    void RegisterCrime(ICrime*) override {}
    void Clear() override {}
    CrimeStatus GetStatus(IUnit*) const override { return {}; }
    CrimeStatus GetStatus(IUnit*, IUnit*) const override { return {}; }
    Event<ICrime*>& OnCrimeRegistered() override { return Registered; }
    Event<ICrime*>& OnCrimeRepeated() override { return Repeated; }
    Event<ICrime*> Registered, Repeated;
};

TEST(CrimeStarsTest, StarsLastLongerUntilAnOfficerHasMetTheCriminal) {
    NoFoes foes;
    NoCrimes crimes;
    CrimeConfigSet config;
    config.crimeForStars = {4};
    config.delayToRemoveStars = {10};
    ContainerBuilder container;
    LifetimeScopeBuilder builder(container);
    builder.Bind<INpcAggroStatusProvider>(&foes);
    builder.Bind<ICrimeRepository>(&crimes);
    builder.Bind<ICrimeStarsConfigurations>(&config);
    Binding::Install("CrimeDetectionResolver", builder);
    Binding::Install("CrimeStarsSystem", builder);
    const auto scope = container.Build();
    auto* stars = scope->Resolve<ICrimeStarsSystem>();
    const auto secondsWanted = [&](bool isMet) {
        stars->CriminalMet();  // passed an officer earlier
        scope->Resolve<ICrimeStarsCheatService>()->SetTotalCrime(4);
        stars->CriminalDetected();  // from afar
        if (isMet) stars->CriminalMet();
        int seconds = 0;
        while (stars->CurrentStarsAmount().Value() > 0 && seconds < 200) {
            for (int i = 0; i < 10; ++i) FrameLoop::Step(0.1f);
            ++seconds;
        }
        return seconds;
    };
    EXPECT_NEAR(secondsWanted(true), 10, 1);
    const int unmet = secondsWanted(false);
    EXPECT_GT(unmet, 20);
    EXPECT_LT(unmet, 90) << "where no officer can come, he is forgotten, too";
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
