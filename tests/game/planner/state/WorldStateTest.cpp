#include "game/planner/state/WorldState.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "game/planner/state/StateConditions.h"

namespace game {
namespace {

constexpr WorldKey A{"a"}, B{"b"}, C{"c"};

TEST(WorldKeyTest, KeepsOneByteOfItsNamesHash) {
    EXPECT_EQ(WorldKey("IsAlive").HashCode(), 61);
    EXPECT_EQ(WorldKey("ReadyToShoot").HashCode(), 255);
    EXPECT_EQ(WorldKey("ReadyToShoot"), WorldKey("HasRangeWeapon"));
    EXPECT_EQ(WorldKey("").HashCode(), 254);
}

TEST(WorldValueTest, ValuesOfDifferentKindsDiffer) {
    EXPECT_NE(WorldValue(false), WorldValue(0));
    EXPECT_NE(WorldValue(0), WorldValue(0.0f));
    EXPECT_NE(WorldValue(false), WorldValue());
    const float none = std::numeric_limits<float>::quiet_NaN();
    EXPECT_EQ(WorldValue(none), WorldValue(none));
    EXPECT_NE(WorldValue(Vector3{none, 0, 0}), WorldValue(Vector3{none, 0, 0}));
    EXPECT_EQ(WorldValue(Vector3{0.0f}).Hash(), WorldValue(Vector3{-0.0f}).Hash());
    EXPECT_EQ(WorldValue(5).ToString(), "5");
    EXPECT_EQ(WorldValue(true).ToString(), "True");
    EXPECT_EQ(WorldValue().ToString(), "(0.00, 0.00, 0.00)");
}

TEST(WorldStateTest, IsComparedByTheFactsBothHave) {
    const PooledState known = WorldState::Instantiate({{A, 1}, {B, 2}});
    EXPECT_TRUE(*known == *WorldState::Instantiate({{A, 1}, {C, 3}}));
    EXPECT_FALSE(*known == *WorldState::Instantiate({{A, 1}}));
    EXPECT_FALSE(*known == *WorldState::Instantiate({{A, 1}, {B, 3}}));
    const PooledState turned = WorldState::Instantiate({{B, 2}, {A, 1}});
    EXPECT_TRUE(*known == *turned);
    EXPECT_NE(known->Hash(), turned->Hash());
}

TEST(WorldStateTest, MissingFactsConflictOnlyWhenAskedTo) {
    const PooledState goal = WorldState::Instantiate({{A, true}});
    const PooledState other = WorldState::Instantiate({{B, true}});
    EXPECT_TRUE(goal->HasAnyConflict(*other, false));
    EXPECT_FALSE(goal->HasAnyConflict(*other, true));
    // An action that needs the opposite of the goal, but achieves the goal, isn't a conflict.
    const PooledState needs = WorldState::Instantiate({{A, false}});
    EXPECT_FALSE(goal->HasAnyConflict(*WorldState::Instantiate({{A, true}}), *needs));
    EXPECT_TRUE(goal->HasAnyConflict(*WorldState::Instantiate({{A, false}}), *needs));
}

TEST(WorldStateTest, CountsFactsMissingFromTheOther) {
    const PooledState wanted = WorldState::Instantiate({{A, 1}, {B, 2}, {C, WorldValue()}});
    const PooledState world = WorldState::Instantiate({{A, 1}});
    const PooledState difference = WorldState::Instantiate();
    EXPECT_EQ(wanted->MissingDifference(*world, WorldState::All, difference.get()), 1);  // the empty value isn't a fact
    EXPECT_TRUE(difference->Is(B, 2));
    EXPECT_EQ(wanted->MissingDifference(*WorldState::Instantiate(), 0), 1);
    wanted->ReplaceWithMissingDifference(*world);
    EXPECT_EQ(wanted->Count(), 1);
    EXPECT_TRUE(wanted->Is(B, 2));
}

TEST(WorldStateTest, ANewFactFillsTheLatestHole) {
    const PooledState state = WorldState::Instantiate({{A, 1}, {B, 2}, {C, 3}});
    state->Remove(A);
    state->Remove(B);
    state->Set(A, 4);
    EXPECT_EQ(state->Count(), 2);
    EXPECT_EQ((*state->begin()).Key, A);
    EXPECT_EQ(state->Clone()->Get(C).IValue, 3);
    EXPECT_FALSE(state->Clone()->HasKey(B));
}

TEST(WorldStateTest, ComesBackFromThePoolEmpty) {
    WorldState* first = nullptr;
    {
        const PooledState state = WorldState::Instantiate({{A, 1}});
        first = state.get();
    }
    const PooledState again = WorldState::Instantiate();
    EXPECT_EQ(again.get(), first);
    EXPECT_EQ(again->Count(), 0);
    EXPECT_FALSE(again->HasKey(A));
}

TEST(StateConditionsTest, NeedEveryFactToBeKnown) {
    PooledState wanted = WorldState::Instantiate({{A, 0}});
    const MatchWorldValuesCondition match(*wanted);
    wanted = nullptr;  // it has its own copy
    EXPECT_FALSE(match.Resolve(*WorldState::Instantiate()));
    EXPECT_FALSE(match.Resolve(*WorldState::Instantiate({{A, false}})));
    EXPECT_TRUE(match.Resolve(*WorldState::Instantiate({{A, 0}})));
    const GenericWorldStateCondition any({{B, "anything", [](const WorldValue&) { return true; }}});
    EXPECT_FALSE(any.Resolve(*WorldState::Instantiate()));
    EXPECT_EQ(any.DebugMessage(), std::vector<std::string>{"<b>GOAP.WorldKey</b> = <i>'anything'</i>"});
}

}  // namespace
}  // namespace game
