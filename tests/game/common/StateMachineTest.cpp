/*
 * Drives a state machine whose states write their calls to a shared log, so that one string shows
 * both which calls came and in which order. Transitions read flags that the test flips between
 * updates.
 */
#include "game/common/StateMachine.h"

#include <gtest/gtest.h>

#include "game/common/Transition.h"

namespace game {
namespace {

// "+" marks an enter, "-" an exit, "f" a fixed update, "x" a disposal; a bare name is an update.
std::string s_log;

struct State : IBaseState {
    explicit State(std::string name) : Name(std::move(name)) {}
    void Enter() override { s_log += "+" + Name; }
    void Exit() override { s_log += "-" + Name; }
    void OnUpdate(float) override { s_log += Name; }
    void OnFixedUpdate(float) override { s_log += "f" + Name; }
    void Dispose() override { s_log += "x" + Name; }
    std::string Name;
};
struct Walk : State {
    using State::State;
};
struct Jump : State {
    using State::State;
};

struct StateMachineTest : testing::Test {
    StateMachineTest() { s_log.clear(); }
    std::string Update() {
        s_log.clear();
        Machine.OnUpdate(0.02f);
        return s_log;
    }
    std::shared_ptr<ITransition> To(IBaseState& state, const bool& holds) {
        // The flag is captured by reference, so later changes to it count.
        return std::make_shared<Transition>(&state, [&holds] { return holds; });
    }
    StateMachine Machine;
    Walk A{"a"}, B{"b"};
    Jump C{"c"};
    bool ToB = false, ToC = false, Always = false;
};

// a, b: Walk   any ──ToC──▶ c   Walk ──ToB──▶ b
TEST_F(StateMachineTest, TakesTheFirstTransitionThatHolds) {
    Machine.AddTransition(&A, To(B, ToB));
    Machine.AddAnyTransition(To(C, ToC));
    EXPECT_EQ(Update(), "");
    EXPECT_EQ(Machine.ToString(), "active state not found");
    Machine.SetState(&A);
    EXPECT_EQ(Update(), "a");
    ToB = true;
    // The new state is updated in the same step that enters it.
    EXPECT_EQ(Update(), "-a+bb");
    ToC = true;
    // ToB still holds, but the transition from any state comes first.
    EXPECT_EQ(Update(), "-b+cc");
    EXPECT_EQ(Update(), "c");  // leads to the present state, so no other transition is checked
    ToC = false;
    EXPECT_EQ(Update(), "c");
    EXPECT_EQ(Machine.ToString(), "Jump");
    s_log.clear();
    Machine.OnFixedUpdate(0.02f);
    Machine.Dispose();
    // Dispose reaches c and b, the targets of transitions, once each; a is no target and is left
    // out.
    EXPECT_EQ(s_log, "fcxcxb");
}

}  // namespace
}  // namespace game
