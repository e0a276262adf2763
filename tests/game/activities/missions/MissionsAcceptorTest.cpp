#include <gtest/gtest.h>

#include "engine/base/Owned.h"
#include "engine/container/ContainerBuilder.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "game/activities/missions/IMissionsAcceptor.h"
#include "game/activities/missions/configurations/MissionConfig.h"
#include "game/activities/missions/launchMethods/ILaunchMissionMethod.h"
#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"
#include "game/common/Binding.h"
#include "game/common/LifetimeScopeBuilder.h"
#include "game/units/conditions/IConditionConfig.h"

namespace game {
namespace {

struct Passed final : ICondition {
    bool IsPassed() const override { return true; }
};
struct Conditions final : Implements<IConditionFactory> {
    std::shared_ptr<ICondition> Create(const IConditionConfig&) override { return std::make_shared<Passed>(); }
};
/// Launch points in the street: how many are shown, and at how many players are waiting.
struct Street {
    int Waiting = 0, Shown = 0;
    int Taken = -1, Broken = -1;
};
struct Stand final : Implements<ILaunchMissionMethod> {
    Stand(Street& street, int number) : At(street), Number(number) {}
    Task<> WaitForAcceptAsync(CancellationToken token) override {
        ++At.Waiting;
        ++At.Shown;
        IsShown = true;
        const bool isCancelled =
            co_await Quiet(Until{[this] { return At.Taken == Number || At.Broken == Number; }, token});
        --At.Waiting;
        if (isCancelled) token.ThrowIfCancelled();
        if (At.Broken == Number) throw InvalidOperationError("no such point");
    }
    Task<> DestroyAsync(CancellationToken) override {
        if (std::exchange(IsShown, false)) --At.Shown;
        co_return;
    }
    Street& At;
    int Number;
    bool IsShown = false;
};
struct Stands final : Implements<ILaunchMissionMethodFactory> {
    std::shared_ptr<ILaunchMissionMethod> Create(const ILaunchMissionMethodConfig&, IMissionPointProvider*) override {
        All.push_back(MakeShared<Stand>(Of, static_cast<int>(All.size())));
        return All.back();
    }
    Street Of;
    std::vector<std::shared_ptr<ILaunchMissionMethod>> All;  // kept, so that a forgotten wait is noticed
};

struct MissionsAcceptorTest : testing::Test {
    MissionsAcceptorTest() {
        ContainerBuilder container;
        LifetimeScopeBuilder builder(container);
        builder.Bind<IConditionFactory>(&Known);
        builder.Bind<ILaunchMissionMethodFactory>(&Methods);
        Binding::Install("MissionAcceptAwaiterFactory", builder);
        Binding::Install("MissionsAcceptorFactory", builder);
        Scope = container.Build();
        Acceptor = Scope->Resolve<IMissionsAcceptorFactory>()->Create();
        Entry.IsAvailableCondition = std::make_shared<TrueConditionConfig>();
        Entry.LaunchMethod = std::make_shared<InstantLaunchMissionMethodConfig>();
    }
    ~MissionsAcceptorTest() override { FrameLoop::Reset(); }
    Task<std::optional<std::string>> Offer(CancellationToken token = {}) {
        IMissionsAcceptor::Offer offer;
        for (const char* id : {"A", "B", "C"}) offer[id] = &Entry;
        auto answer = Acceptor->WaitForAcceptanceAsync(std::move(offer), token);
        Pass();
        return answer;
    }
    static void Pass() {
        for (int i = 0; i < 4; ++i) FrameLoop::Step(1 / 60.0f);
    }
    void ExpectNothingLeft() {
        Pass();
        EXPECT_EQ(Methods.Of.Waiting, 0);
        EXPECT_EQ(Methods.Of.Shown, 0);
    }

    Conditions Known;
    Stands Methods;
    MissionDatabaseEntry Entry;
    std::unique_ptr<IObjectResolver> Scope;
    std::shared_ptr<IMissionsAcceptor> Acceptor;
};

TEST_F(MissionsAcceptorTest, TakingOneRemovesAll) {
    auto answer = Offer();
    EXPECT_EQ(Methods.Of.Shown, 3);
    Methods.Of.Taken = 1;
    Pass();
    EXPECT_EQ(answer.Result(), "B");
    ExpectNothingLeft();
}

TEST_F(MissionsAcceptorTest, AMistakeInOneLeavesNoneBehind) {
    auto answer = Offer();
    Methods.Of.Broken = 2;
    Pass();
    EXPECT_THROW(answer.Result(), InvalidOperationError);
    ExpectNothingLeft();
}

TEST_F(MissionsAcceptorTest, CancellingLeavesNoneBehind) {
    CancellationSource source;
    auto answer = Offer(source.Token());
    source.Cancel();
    Pass();
    EXPECT_EQ(answer.GetState(), TaskState::Cancelled);
    ExpectNothingLeft();
}

}  // namespace
}  // namespace game
