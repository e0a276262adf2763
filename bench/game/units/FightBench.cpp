/*
 * Measures the two sides of a blow separately, using a Fight that starts the game, puts a thug
 * before the hero and prepares one reusable blow. TakeBlow sends copies of it straight through a
 * chain of damage handlers, without looking for a victim. DealBlow starts at the hero's combat
 * manager, which has to find the victim first. Each reports a counter that shows whether the blows
 * landed.
 */
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>
#include <memory>

#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/start/RootLifetimeScope.h"
#include "game/units/IUnit.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/combat/ICombatManager.h"
#include "game/units/damage/DamageHandlerFactory.h"
#include "game/units/damage/IDamageHandler.h"
#include "game/units/damage/PooledDamage.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

/// The hero and a thug in front of him.
struct Fight {
    Fight() {
        FrameLoop::Reset();
        Preferences::Open(File.string());
        SceneObject* game = SceneObject::Create("Game", nullptr, false);
        game->Add<RootLifetimeScope>();
        game->SetActive(true);
        // Ten seconds of game time pass before the services and the player are asked for.
        for (int i = 0; i < 600; ++i) FrameLoop::Step(1 / 60.0f);
        auto* factory = Query::Game().Resolve<IUnitFactory>();
        Hero = factory->Player();
        BaseNpcBlueprint blueprint;
        blueprint.SetUnit(*Query::Game().Resolve<IUnitsDatabase>()->Get(UnitId("Thug")))
            .SetPositionAndRotation(Hero->Body()->Position() + Hero->Body()->Forward(), {1, 0, 0, 0})
            .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true))
            .AddAction(std::make_shared<DisableNpcInitializeAction>());
        Thug = factory->SpawnNpc(blueprint);
        FrameLoop::Step(1 / 60.0f);
        Blow.reset(DamageObject::Instantiate());
        Blow->data.damage = 10;
        Blow->data.Attributes = {DamageAttributesUtility::Melee};
        Blow->effects.sound.Key = "Punch";
        // The box is shifted forward by 1 because the thug is placed one forward vector from the
        // hero. A change to either must keep the thug within the box, or DealBlow would measure
        // misses.
        Blow->collider.collider = {1, 2, 2};
        Blow->collider.forwardOffset = 1;
        Blow->collider.heightOffset = 1;
        Blow->TemporaryData().Inflictor = Hero;
    }
    ~Fight() {
        // Members are destroyed after this body, so without this line the blow would be released
        // when the game is already gone.
        Blow = nullptr;
        FrameLoop::Reset();
        Preferences::Close();
        std::filesystem::remove(File);
    }

    std::filesystem::path File =
        std::filesystem::temp_directory_path() / ("fight_" + std::to_string(getpid()) + ".json");
    IUnit* Hero = nullptr;
    IUnit* Thug = nullptr;
    PooledDamage Blow;
};

/// All effects of a blow on its victim: health, effects, a flinch.
void TakeBlow(benchmark::State& state) {
    Fight fight;
    // Built once outside the loop, so the timing covers the handling and not the construction of
    // the chain.
    const auto chain =
        DamageHandlerFactory(Query::Game().Resolve<IConfigProviderService>(), &Query::Game()).CreateChain();
    for (auto _ : state) {
        // Health is restored for each blow, or the thug would run out of it after a few
        // iterations. From 80, a blow of 10 leaves 70.
        fight.Thug->State()->SetHealth(80);
        // Each iteration gets its own instance made from the prepared blow, which stays as the
        // template. Making and releasing it is part of the measured time.
        const PooledDamage damage(DamageObject::Instantiate(fight.Blow.get()));
        DamageHandlerArguments arguments;
        chain->HandleDamage(fight.Thug, *damage, arguments);
    }
    state.counters["health"] = fight.Thug->State()->Health().Value();  // 70 if the hit counted
}
BENCHMARK(TakeBlow)->Name("fight/take a blow")->Unit(benchmark::kMicrosecond);

/// Finds the people in the blow's box, and applies it.
void DealBlow(benchmark::State& state) {
    Fight fight;
    std::size_t hit = 0;
    for (auto _ : state) {
        hit += fight.Hero->CombatManager()->TrySendDamage(fight.Blow.get()).size();
        // The thug's combat manager is cleared with the clock stopped, so every blow meets it in
        // the same condition and the clearing isn't measured.
        state.PauseTiming();
        fight.Thug->CombatManager()->Clear();
        state.ResumeTiming();
    }
    // Victims per blow: 1 means that on average each blow found one person.
    state.counters["hit"] = static_cast<double>(hit) / static_cast<double>(state.iterations());
}
BENCHMARK(DealBlow)->Name("fight/deal a blow")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
