#include <gtest/gtest.h>

#include "game/units/IUnit.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/UnitPreset.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/death/IDeathHandler.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/IUnitPool.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/state/IUnitState.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

struct UnitFactoryTest : WholeGameTest {
    void SetUp() override {
        WholeGameTest::SetUp();
        factory = Query::Game().Resolve<IUnitFactory>();
        units = Query::Game().Resolve<IUnitsDatabase>();
    }
    BaseNpcBlueprint Thug() const {
        BaseNpcBlueprint blueprint;
        blueprint.SetUnit(*units->Get(UnitId("Thug"))).SetPositionAndRotation({20, 0.05f, 20}, {1, 0, 0, 0});
        return blueprint;
    }

    IUnitFactory* factory = nullptr;
    IUnitsDatabase* units = nullptr;
};

TEST_F(UnitFactoryTest, AUnitReusedAThousandTimesIsLikeNew) {
    const std::string errors = Query::Ask("errors");
    BaseNpcBlueprint blueprint = Thug();
    blueprint
        .OverrideAgentAiId(AgentBehaviourId("SparringPartner"))  // doesn't move until it is hit
        .AddAction(std::make_shared<EnableNpcInitializeAction>(false))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    while (Query::Game().Resolve<IUnitPool>()->TryRetrieve(false) != nullptr) {  // or others would be reused in turn
    }
    IUnit* first = nullptr;
    for (int i = 0; i < 1000; ++i) {
        IUnit* unit = factory->SpawnNpc(blueprint);
        if (first == nullptr) first = unit;
        ASSERT_EQ(unit, first) << i;
        const auto attributes = unit->State()->Attributes()->Attributes();
        ASSERT_TRUE(attributes.size() == 1 && attributes[0] == UnitAttributesUtility::CanBeTarget) << i;
        ASSERT_EQ(unit->State()->Health().Value(), 80) << i;
        ASSERT_TRUE(unit->IsActive() && unit->HasAnimator()) << i;
        ASSERT_NEAR(unit->Body()->Position().x, 20, 1e-3f) << i;
        unit->Movement()->MoveAndLook({1, 0}, {1, 0});
        Step(i % 100 == 99 ? 40 : 1);
        if (i % 100 == 99) {
            EXPECT_GT(unit->Body()->Position().x, 20.5f) << "it still walks, after " << i;
            EXPECT_EQ(unit->Movement()->CurrentMoveTactic(), "KorvexGroundedMovementState");
        }
        if (i % 2 == 0) {
            unit->State()->Attributes()->TryApply(UnitAttributesUtility::Dying);
            unit->DeathHandler()->Death("");
            ASSERT_TRUE(unit->State()->IsDead());
        }
        factory->Return(unit);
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
    IUnit* again = factory->SpawnPlayer(*units->Get(UnitId("Player")), {1, 0.05f, 1}, {1, 0, 0, 0}, 0.5f);
    EXPECT_EQ(again, hero);
    EXPECT_EQ(spawned, 1);
    EXPECT_EQ(again->State()->Health().Value(), 50);
    EXPECT_FALSE(again->IsActive()) << "whoever asked for him lets him go";
    again->SetIsActive(true);
    Step(20);
    EXPECT_EQ(again->Movement()->CurrentMoveTactic(), "KorvexGroundedMovementState");
}

TEST_F(UnitFactoryTest, NobodyIsLostToAWrongSkinOrMind) {
    BaseNpcBlueprint skinless = Thug(), mindless = Thug(), right = Thug();
    factory->Return(factory->SpawnNpc(right));
    auto* pool = Query::Game().Resolve<IUnitPool>();
    skinless.OverrideSkinId(SkinId("Nobody"));
    mindless.OverrideAgentAiId(AgentBehaviourId("Nobody"));
    EXPECT_THROW(factory->SpawnNpc(skinless), InvalidOperationError);
    EXPECT_THROW(factory->SpawnNpc(mindless), InvalidOperationError);
    IUnit* unit = pool->TryRetrieve(false);
    EXPECT_NE(unit, nullptr) << "the one that was to be it waits on";
}

}  // namespace
}  // namespace game
