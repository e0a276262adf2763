/*
 * Runs the unit factory inside a started game and checks that units can be given back and handed
 * out again. SetUp boots the game to its login state and fetches the factory and the units
 * database from the container. Each test then spawns, changes and returns units through them,
 * letting time pass with Step. Both pointers come from the running game, so they are of use only
 * until TearDown resets the frame loop and removes the preferences file.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "game/Infrastructure/Installers/RootLifetimeScope.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/Body/IUnitBody.h"
#include "game/Units/CoreUnit/DeathListener/IDeathHandler.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/Movement/IUnitMovement.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/Factory/BaseNpcBlueprint.h"
#include "game/Units/Factory/IUnitFactory.h"
#include "game/Units/Factory/IUnitPool.h"
#include "game/Units/Factory/NpcInitializeActions.h"
#include "game/Units/IUnitsDatabase.h"
#include "game/Units/UnitPreset.h"

namespace game {
namespace {

/// With the whole game around it.
struct UnitFactoryTest : testing::Test {
    // The process id in the name keeps test processes that run at the same time from sharing
    // preferences.
    std::filesystem::path File =
        std::filesystem::temp_directory_path() / ("units_" + std::to_string(::getpid()) + ".json");
    void SetUp() override {
        Preferences::Open(File.string());
        // Created inactive, so that the scope is already attached when SetActive(true) starts the
        // object.
        SceneObject* game = SceneObject::Create("Game", nullptr, false);
        game->Add<RootLifetimeScope>();
        game->SetActive(true);
        // Waits 10 frames at a time, at most 1000 in all. The answer carries its own quotation
        // marks, hence the escaped ones.
        for (int i = 0; i < 100 && Query::Ask("state") != "\"LoginGameState\""; ++i) Step(10);
        Step(30);
        factory = Query::Game().Resolve<IUnitFactory>();
        units = Query::Game().Resolve<IUnitsDatabase>();
    }
    void TearDown() override {
        FrameLoop::Reset();
        Preferences::Close();
        std::filesystem::remove(File);
    }
    static void Step(int frames) {
        for (int i = 0; i < frames; ++i) FrameLoop::Step(1 / 60.0f);
    }
    BaseNpcBlueprint Thug() const {
        BaseNpcBlueprint blueprint;
        blueprint.SetUnit(*units->Get(UnitId("Thug"))).SetPositionAndRotation({20, 0.05f, 20}, {1, 0, 0, 0});
        return blueprint;
    }

    IUnitFactory* factory = nullptr;
    IUnitsDatabase* units = nullptr;
};

TEST_F(UnitFactoryTest, OneThatWasUsedAThousandTimesIsLikeNew) {
    const std::string errors = Query::Ask("errors");
    BaseNpcBlueprint blueprint = Thug();
    blueprint.AddAction(std::make_shared<DisableNpcInitializeAction>())
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    // Set in round 0; each later round must get this very pointer, which shows that the unit is
    // reused.
    IUnit* first = nullptr;
    for (int i = 0; i < 1000; ++i) {
        IUnit* unit = factory->SpawnNpc(blueprint);
        if (first == nullptr) first = unit;
        ASSERT_EQ(unit, first) << i;
        ASSERT_TRUE(unit->State()->Attributes()->Attributes().empty()) << i;
        ASSERT_EQ(unit->State()->Health().Value(), 80) << i;
        ASSERT_TRUE(unit->IsActive() && unit->HasAnimator()) << i;
        ASSERT_NEAR(unit->Body()->Position().x, 20, 1e-3f) << i;
        unit->Movement()->MoveAndLook({1, 0}, {1, 0});
        // Rounds 99, 199 and so on run 40 frames, about 0.67 s, to see him walk beyond x = 20.5;
        // the others run one. Those rounds are odd, so they skip the death below.
        Step(i % 100 == 99 ? 40 : 1);
        if (i % 100 == 99) {
            EXPECT_GT(unit->Body()->Position().x, 20.5f) << "it still walks, after " << i;
            EXPECT_EQ(unit->Movement()->CurrentMoveTactic(), "KorvexGroundedMovementState");
        }
        // Every second time the unit goes back dead, so the next round's checks of 80 health and
        // no attributes also prove that death is undone.
        if (i % 2 == 0) {
            unit->State()->Attributes()->TryApply(UnitAttributesUtility::Dying);
            unit->DeathHandler()->Death("");
            ASSERT_TRUE(unit->State()->IsDead());
        }
        factory->Return(unit);
        // Returning a unit twice must do no more than returning it once.
        factory->Return(unit);
        ASSERT_FALSE(unit->IsActive() || unit->HasAnimator()) << i;
    }
    EXPECT_TRUE(Query::Ask("errors") == errors);
}

TEST_F(UnitFactoryTest, TheHeroComesBackAsTheSameUnit) {
    IUnit* hero = factory->Player();
    ASSERT_NE(hero, nullptr);
    int spawned = 0;
    factory->OnSpawnPlayer().Add({factory, [&spawned](IUnit*) { ++spawned; }});
    factory->Return(hero);
    Step(5);
    // The 0.5 at the end comes out as 50 points of health below.
    IUnit* again = factory->SpawnPlayer(*units->Get(UnitId("Player")), {1, 0.05f, 1}, {1, 0, 0, 0}, 0.5f);
    EXPECT_EQ(again, hero);
    EXPECT_EQ(spawned, 1);
    EXPECT_EQ(again->State()->Health().Value(), 50);
    EXPECT_FALSE(again->IsActive()) << "whoever asked for him lets him go";
    again->SetIsActive(true);
    Step(20);
    EXPECT_EQ(again->Movement()->CurrentMoveTactic(), "KorvexGroundedMovementState");
}

TEST_F(UnitFactoryTest, NobodyIsLostToAWrongSkin) {
    BaseNpcBlueprint wrong = Thug(), right = Thug();
    // Leaves a unit waiting in the pool, which the failing spawn could take and lose.
    factory->Return(factory->SpawnNpc(right));
    auto* pool = Query::Game().Resolve<IUnitPool>();
    wrong.OverrideSkinId(SkinId("Nobody"));
    EXPECT_THROW(factory->SpawnNpc(wrong), InvalidOperationError);
    IUnit* unit = pool->TryRetrieve(false);
    EXPECT_NE(unit, nullptr) << "the one that was to wear it waits on";
}

}  // namespace
}  // namespace game
