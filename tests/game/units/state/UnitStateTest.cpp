#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/stats/SkillStatsStorage.h"
#include "game/units/stats/UnitEnergyConfig.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

using Known = UnitAttributesUtility;

struct UnitStateTest : testing::Test {
    void SetUp() override { unit = MakeTestUnit(true); }
    void TearDown() override { FrameLoop::Reset(); }
    Unit* unit = nullptr;
};

TEST_F(UnitStateTest, FlagsFollowAttributes) {
    IUnitState& state = *unit->State();
    IUnitAttributesState& attributes = *state.Attributes();
    EXPECT_TRUE(state.IsOnGround());
    EXPECT_TRUE(state.CanUseSkills());
    attributes.TryApply(std::array{Known::InAir, Known::Crouch, Known::OnPillar, Known::ForceInBattle});
    EXPECT_FALSE(state.IsOnGround());
    EXPECT_TRUE(state.InBattle().Value());
    attributes.TryRemove(Known::Crouch);
    EXPECT_TRUE(state.IsSitting()) << "on the pillar still";
    attributes.Reset();
    EXPECT_FALSE(state.IsSitting() || state.InBattle().Value());
    EXPECT_TRUE(state.IsOnGround());
}

// stage: #########----
// scene: ---#####-----
// blow : -----#x------  its end doesn't return controls taken by others
TEST_F(UnitStateTest, EachOwnerOfTheControlsReturnsOnlyHisOwn) {
    IUnitState& state = *unit->State();
    Subscription stage, film;
    UnitUtils::SetActiveInput(unit, false, stage);
    UnitUtils::SetActiveInput(unit, false, film);
    UnitUtils::SetActiveInput(unit, false, film);
    state.SetDisableMovementInput(false);
    EXPECT_TRUE(state.DisableMovementInput());
    UnitUtils::SetActiveInput(unit, true, film);
    UnitUtils::SetActiveInput(unit, true, film);
    EXPECT_TRUE(state.DisableMovementInput() && state.DisableSkillInput());
    stage = {};
    EXPECT_FALSE(state.DisableMovementInput() || state.DisableSkillInput());
}

TEST_F(UnitStateTest, HealthKeepsItsLimits) {
    struct Case {
        int Before, Damage, Left, Taken;
    };
    HealthSystem& health = *unit->Health();
    int told = -1;
    health.OnSubtractHealth().Add({unit, [&told](int amount) { told = amount; }});
    for (const Case& test : {Case{100, 30, 70, 30}, {30, 50, 0, 30}, {0, 10, 0, 0}}) {
        unit->State()->SetHealth(test.Before);
        EXPECT_EQ(health.Subtract(test.Damage), test.Taken);
        EXPECT_EQ(told, test.Taken);
        EXPECT_EQ(health.CurrentHp(), test.Left);
    }
    unit->State()->SetHealth(50);
    health.Receive(0.9f);
    EXPECT_EQ(health.CurrentHp(), 50);
    health.Receive(1e12f);
    EXPECT_EQ(health.CurrentHp(), 100);
    health.Init(200);
    health.SetNormalize(0.333f);
    EXPECT_EQ(health.CurrentHp(), 66);
}

// spent        : ##########--- empty, slowly refills ---#### usable again
TEST(UnitEnergyTest, ExhaustedEnergyMustRefillFirst) {
    UnitEnergyConfig config{.energyInactivityRange = {0.1f, 0.4f},
                            .restoreEnergyBaseSpeed = 0.5f,
                            .restoreEnergyInactiveSpeed = 0.2f,
                            .spendEnergySpeed = 1};
    auto energy = MakeOwned<UnitEnergy>(config);
    energy->Update(true, 1);
    EXPECT_EQ(energy->Energy().Value(), 0);
    EXPECT_TRUE(energy->IsAvailable().Value()) << "until somebody wants more";
    energy->Update(true, 1);
    EXPECT_FALSE(energy->IsAvailable().Value());
    EXPECT_FLOAT_EQ(energy->Energy().Value(), 0.2f);
    energy->Update(true, 1);  // trying to use energy has no effect now
    EXPECT_FLOAT_EQ(energy->Energy().Value(), 0.4f);
    energy->Update(false, 1);
    EXPECT_TRUE(energy->IsAvailable().Value());
    energy->Update(true, 0.55f);
    energy->Update(false, 0.1f);  // stays low
    EXPECT_FALSE(energy->IsAvailable().Value());
    energy->Reset();
    EXPECT_EQ(energy->Energy().Value(), 1);
}

TEST(SkillStatsTest, SumsComeBeforeProducts) {
    const std::string cooldown = "SKILL_CHARGE_COOLDOWN";
    auto change = [&cooldown](float by, StatOperation how) {
        return UpdateStatsDecorator({{{cooldown, by}, how}, {{cooldown, 100}, StatOperation::Plus}});
    };
    UpdateStatsDecorator own = change(3, StatOperation::Plus), less = change(1, StatOperation::Minus),
                         half = change(0.5f, StatOperation::Multiplie);
    SkillStatsStorage stats;
    EXPECT_EQ(stats.GetStat(cooldown), 0);
    stats.AddLastModificator(&half);
    stats.AddFirstModificator(&own);
    EXPECT_EQ(stats.GetStat(cooldown), 1.5f);
    stats.AddFirstModificator(&less);
    EXPECT_EQ(stats.GetStat(cooldown), 1);
    stats.RemoveModificator(&half);
    EXPECT_EQ(stats.GetStat(cooldown), 2);
}

}  // namespace
}  // namespace game
