/*
 * Checks how a set of unit attributes keeps derived attributes up to date and whom it tells, then
 * how conditions judge attributes and units. The fixture builds a state with two derived
 * attributes, one resting on the other, and counts its general notifications. The later tests need
 * no fixture and call the conditions directly, mostly at their limits: empty lists, null entries
 * and exact thresholds.
 */
#include <gtest/gtest.h>

#include "engine/loop/FrameLoop.h"
#include "game/units/attributes/AttributeConditions.h"
#include "game/units/attributes/CalculatedUnitAttributeCondition.h"
#include "game/units/attributes/UnitAttributesState.h"
#include "game/units/conditions/UnitConditions.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

using Known = UnitAttributesUtility;

std::shared_ptr<AttributesCondition> Is(const UnitAttribute& attribute,
                                        AttributeConditionOperator how = AttributeConditionOperator::Included) {
    auto condition = std::make_shared<AttributesCondition>();
    condition->Attribute = attribute;
    condition->Operator = how;
    return condition;
}

struct UnitAttributesTest : testing::Test {
    void SetUp() override {
        // Waiting = not Moving; Idle = Waiting and not InAir
        waiting.attribute = Known::Waiting;
        waiting.Condition = Is(Known::Moving, AttributeConditionOperator::Excluded);
        auto both = std::make_shared<AttributesAndCondition>();
        both->AndConditions = {Is(Known::Waiting), Is(Known::InAir, AttributeConditionOperator::Excluded)};
        idle.attribute = Known::Idle;
        idle.Condition = both;
        // The earlier condition depends on the later one, so it takes two passes.
        const std::array<const ICalculatedUnitAttributeCondition*, 2> conditions{&idle, &waiting};
        state = MakeOwned<UnitAttributesState>(nullptr, conditions);
        // Added after construction, so the first calculation of Waiting and Idle isn't counted in
        // notified.
        state->OnAttributesChanged().Add({state.get(), [this] { ++notified; }});
    }
    void TearDown() override {
        state = nullptr;
        FrameLoop::Reset();
    }

    CalculatedUnitAttributeCondition waiting, idle;
    Owned<UnitAttributesState> state;
    int notified = 0;
};

TEST_F(UnitAttributesTest, CalculatedOnesFollowInTheSameCallWithOneNotification) {
    EXPECT_EQ(state->ToString(), "|Waiting|Idle|");
    // In the first pass Idle still sees Waiting and stays, then Waiting goes; the second pass
    // removes Idle. Observers hear of the settled result once, not of each pass.
    state->TryApply(Known::Moving);
    EXPECT_EQ(state->ToString(), "|Moving|");
    EXPECT_EQ(notified, 1);
    state->TryApply(Known::Moving);
    EXPECT_EQ(notified, 1);
    // Moving is already there, yet the two new attributes still make one notification together.
    state->TryApply(std::array{Known::Moving, Known::Dead, Known::InAir});
    EXPECT_EQ(notified, 2);
    state->TryRemove(Known::Moving);
    // Waiting returns because Moving is gone, but InAir keeps Idle out.
    EXPECT_EQ(state->ToString(), "|Dead|InAir|Waiting|");
}

TEST_F(UnitAttributesTest, AMutedSetStillNotifiesObserversOfOneAttribute) {
    std::string heard;
    const auto onDead = [&heard, this](bool on, IUnit*) {
        heard += on ? '+' : '-';
        EXPECT_EQ(state->Has(Known::Dead), on) << "who hears of it can ask";
    };
    Subscription subscription = state->Subscribe(Known::Dead, {state.get(), onDead});
    state->MuteEvents();
    state->TryApply(std::array{Known::Dead, Known::Laying});
    EXPECT_EQ(notified, 0);
    state->Reset();
    EXPECT_EQ(notified, 0);
    // The first minus is the state on subscribing, the plus comes from the muted apply and the
    // last minus from Reset.
    EXPECT_EQ(heard, "-+-");
    EXPECT_EQ(state->ToString(), "|Waiting|Idle|");
    state->TryApply(Known::Dead);
    // Reset also ended the muting, so the general observers hear this change.
    EXPECT_EQ(notified, 1);
}

// Both conditions give Dance only while it is absent, so within a pass one adds it and the other
// takes it away again. No pass leaves things at rest, and the test passes only if the constructor
// gives up and returns.
TEST_F(UnitAttributesTest, ConditionsThatNeverSettleEnd) {
    CalculatedUnitAttributeCondition on, off;
    on.attribute = off.attribute = Known::Dance;
    on.Condition = Is(Known::Dance, AttributeConditionOperator::Excluded);
    off.Condition = Is(Known::Dance, AttributeConditionOperator::Excluded);
    const std::array<const ICalculatedUnitAttributeCondition*, 2> conditions{&on, &off};
    EXPECT_FALSE(MakeOwned<UnitAttributesState>(nullptr, conditions)->Has(Known::Idle));
}

TEST(AttributeConditionsTest, EmptyListsAndLaterChanges) {
    AttributesAndCondition all;
    AttributesOrCondition any;
    EXPECT_TRUE(all.IsPassed({}));
    EXPECT_FALSE(any.IsPassed({}));
    all.AndConditions.push_back(Is(Known::Dead));
    // Counting the added part would fail here, since the empty set has no Dead.
    EXPECT_TRUE(all.IsPassed({})) << "its parts were taken over at first use";
    EXPECT_FALSE(AttributesCondition().IsPassed(std::array{Known::Dead})) << "no attribute has an empty name";
    EXPECT_FALSE(UnitAttribute() == UnitAttribute());
    EXPECT_TRUE(DamageAttribute() == DamageAttribute());
}

TEST(UnitConditionsTest, AMissingEntryFailsTheWholeCondition) {
    Unit* unit = MakeTestUnit(false);
    auto hurt = std::make_shared<UnitHealthCondition>();
    hurt->Health = 0.5f;
    // The condition passes while health is above the limit, so a fresh unit meets it.
    EXPECT_TRUE(hurt->IsPassed(unit));
    unit->Health()->SetNormalize(0.5f);
    EXPECT_FALSE(hurt->IsPassed(unit)) << "exactly half is not more";
    auto healthy = std::make_shared<UnitAttributesCondition>();
    healthy->AttributesCondition = Is(Known::Dead, AttributeConditionOperator::Excluded);
    UnitOrCondition any;
    any.OrConditions = {nullptr, healthy};
    // The healthy condition holds for this living unit, as the next check shows, so the null entry
    // alone makes the result false.
    EXPECT_FALSE(any.IsPassed(unit));
    any.OrConditions = {hurt, healthy};
    EXPECT_TRUE(any.IsPassed(unit));
    EXPECT_TRUE(CanPierceDamageCondition().IsPassed(unit, {}));
    FrameLoop::Reset();
}

}  // namespace
}  // namespace game
