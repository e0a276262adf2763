#include "game/activities/repositioning/PlayerRepositioningService.h"

#include "engine/base/Geometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/Assets.h"
#include "game/activities/challenges/ChallengesConfigurations.h"
#include "game/activities/repositioning/PlayerRepositioningConfig.h"
#include "game/activities/revival/IReviveCharacterService.h"
#include "game/activities/safehouse/ISafeHouseService.h"
#include "game/camera/IPlayerTransformFollower.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/scene/ISceneService.h"
#include "game/metagame/progress/IChallengeProgressService.h"
#include "game/ui/services/IFadePopupService.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/conditions/IConditionConfig.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/movement/LayersConfig.h"
#include "tests/game/metagame/MetagameTest.h"
#include "tests/game/units/OnePlayer.h"
#include "tests/game/units/TestUnit.h"

namespace game {
namespace {

/// Stands in for all the services it works with.
struct Town final : Implements<ISceneService, ISafeHouseService, IPlayerTransformFollower, IChallengeProgressService,
                               ILastPlaceProvider, IFadePopupService> {
    Event<const SceneId&>& OnSceneChanged() override { return _never; }
    bool IsNeedReload() const override { return false; }
    const SceneId& CurrentSceneId() const override { return _scene; }
    SceneId CurrentMissionSceneId() const override { return _scene; }
    Task<> EnterSafeHouseAsync(Vector3, Quaternion, SafeHouseEnterReason) override {
        HasEnteredSafeHouse = true;
        co_return;
    }
    Task<> LeaveSafeHouseAsync(Vector3, Quaternion, SafeHouseExitReason) override { co_return; }
    Transform* FollowTransform() const override { return nullptr; }
    bool IsActive() const override { return true; }
    void SetIsActive(bool) override {}
    Vector3 BaseForward() const override { return Vector3{0}; }
    void SetBaseForward(Vector3) override {}
    Vector3 InputContribution() const override { return Vector3{0}; }
    void SetInputContribution(Vector3) override {}
    Vector3 RecoilContribution() const override { return Vector3{0}; }
    void SetRecoilContribution(Vector3) override {}
    void SetOffset(Vector3) override {}
    void SetVerticalConstrainAngles(float, float) override {}
    void Reset() override {}
    void LookAtPlayerForward() override { ++Turns; }
    void SetCameraForward(Vector3) override {}
    void CompleteMission(ChallengeId, const std::vector<std::shared_ptr<IContent>>&) override {}
    bool IsMissionCompleted(ChallengeId id) override { return id == ChallengeId("done"); }
    int GetCompletedChallengeAmount() override { return Completed; }
    void ResetAll() override {}
    std::optional<Vector3> LastPlace() const override { return Last; }
    bool IsAway() const override { return IsAtHome; }
    Task<> ShowAsync(float) override {
        IsDark = true;
        co_return;
    }
    Task<> ShowWithDelayAsync(float, float, CancellationToken) override { co_return; }
    Task<> HideAsync(float) override {
        IsDark = false;
        co_return;
    }
    void HideImmediately() override {}

    std::optional<Vector3> Last;
    bool IsAtHome = false;
    bool HasEnteredSafeHouse = false, IsDark = false;
    int Turns = 0, Completed = 0;

private:
    Event<const SceneId&> _never;
    SceneId _scene{"Town"};
};

// x: -60 and 0 spawn points | 5 "done" | 10 "closed" | 15 "lost" (its point is missing) | 20 "near" | 90 "far"
struct PlayerRepositioningServiceTest : MetagameTest {
    PlayerRepositioningServiceTest() : MetagameTest(R"({"GameFeatures": {"DisableMissionIdSet": ["closed"]}})") {
        Spawns.Points.Points.push_back(At("start", 0));
        Spawns.Points.Points.push_back(At("west", -60));
        Spawns.playerSpawnPointSet[SceneId("Town")] = {MissionPointId("start"), MissionPointId("west")};
        House.Points.Points.push_back(At("hall", 500));
        House.StartGameSafeHousePositionId = MissionPointId("hall");
        Add("done", 5);
        Add("closed", 10);
        Add("lost", 15).Positions.Points.clear();
        Add("near", 20);
        Add("far", 90);
        ContainerBuilder containerBuilder;
        LifetimeScopeBuilder builder(containerBuilder);
        builder.BindInterfacesTo(&Player);
        builder.BindInterfacesTo(&Others);
        builder.BindInterfacesTo(&Challenges);
        builder.Bind<IConfigProviderService, ConfigProviderService>().With(
            std::vector{ConfigEntry(&Spawns), ConfigEntry(&House)});
        for (const char* service : {"PlayerRepositioningConfiguration", "ConditionFactory", "SafeHouseStatusStorage",
                                    "PlayerRespawnPositionStorage", "PlayerRepositioningService"}) {
            Binding::Install(service, builder);
        }
        Rest = containerBuilder.Build(Container.get());
        Player.Unit = MakeTestUnit(true);
    }
    ~PlayerRepositioningServiceTest() override { FrameLoop::Reset(); }

    static MissionPointConfig At(const std::string& id, float x) {
        MissionPointConfig point;
        point.id = id;
        point.position = {x, 0, 0};
        return point;
    }
    MissionConfig& Add(const std::string& id, float x) {
        auto& mission = *Missions.emplace_back(std::make_unique<MissionConfig>());
        mission.Id = LocalizationId(id);
        mission.Positions.Points.push_back(At("stand up", x));
        mission.Stages.push_back(std::make_shared<AbstractMissionStageConfig>());
        mission.Stages[0]->PlayerRespawnPoint = MissionPointId("stand up");
        Challenges.challenges.emplace_back().MissionConfig = &mission;
        return mission;
    }
    float Begin() {
        Rest->Resolve<IPlayerRepositioningService>()->TryMoveToClosestChallengeRespawnPoint().Forget();
        for (int i = 0; i < 5; ++i) FrameLoop::Step(1 / 60.0f);
        return Player.Unit->Body()->Position().x;
    }

    PlayerRepositioningConfig Spawns;
    SafeHouseConfig House;
    ChallengesConfigurations Challenges;
    std::vector<std::unique_ptr<MissionConfig>> Missions;
    OnePlayer Player;
    Town Others;
    std::unique_ptr<IObjectResolver> Rest;
};

TEST_F(PlayerRepositioningServiceTest, ThePlayerAppearsWhereHeIsNeeded) {
    EXPECT_NEAR(Begin(), 0, 0.1f) << "a new player";
    Others.Last = Vector3{-40, 0, 0};
    EXPECT_NEAR(Begin(), -60, 0.1f) << "near where he stopped playing";
    Others.Last = {};
    Others.Completed = 1;
    EXPECT_NEAR(Begin(), 20, 0.1f) << "the nearest challenge that is open";
    EXPECT_EQ(Others.Turns, 3) << "the camera with him";

    Others.Completed = 0;
    Rest->Resolve<IPlayerRespawnPositionStorage>()->AddRespawn({40, 0, 0}, {1, 0, 0, 0});
    EXPECT_NEAR(Begin(), 40, 0.1f) << "where his mission wants him";

    Rest->Resolve<ISafeHouseStatusStorage>()->SetInSafeHouse(true);
    Begin();
    EXPECT_TRUE(Others.HasEnteredSafeHouse);
}

TEST_F(PlayerRepositioningServiceTest, AMissionBegunAgainBringsHimBackWhereHeWas) {
    const auto restart = [this](float x) {
        Player.Unit->Body()->Transform()->SetPosition({x, 0, 0});
        Rest->Resolve<IPlayerRepositioningService>()->TryMoveToSpawnPoint().Forget();
        for (int i = 0; i < 5; ++i) FrameLoop::Step(1 / 60.0f);
        return Player.Unit->Body()->Position().x;
    };
    Others.Last = Vector3{-40, 0, 0};
    EXPECT_NEAR(restart(-5), 0, 0.1f);
    Others.IsAtHome = true;
    EXPECT_NEAR(restart(500), -60, 0.1f) << "his rooms are far from the city";
}

TEST_F(PlayerRepositioningServiceTest, AJumpIsNotSeen) {
    const auto jump = [this](float x) {
        bool isCovered = false;
        const auto look = [&] { isCovered = Others.IsDark && Player.Unit->Body()->Position().x < x; };
        Rest->Resolve<IPlayerRepositioningService>()->JumpToPoint({x, 0, 0}, {1, 0, 0, 0}, {&Others, look}).Forget();
        for (int i = 0; i < 20; ++i) FrameLoop::Step(1 / 60.0f);
        return isCovered;
    };
    Player.Unit->Movement()->SetSettings({}, Assets::Load<LayersConfig>("LayersConfig"));
    Player.Unit->SetIsActive(true);
    EXPECT_TRUE(jump(70)) << "the screen is black before he moves";
    EXPECT_NEAR(Player.Unit->Body()->Position().x, 70, 0.1f);
    EXPECT_FALSE(Others.IsDark);

    Player.Unit->SetIsActive(false);
    EXPECT_FALSE(jump(90));
    EXPECT_TRUE(Others.IsDark) << "a restart brings him elsewhere, and then uncovers the screen";
}

TEST_F(PlayerRepositioningServiceTest, HeIsBroughtUpFromTheFootOfAContainer) {
    Player.Unit->Movement()->SetSettings({}, Assets::Load<LayersConfig>("LayersConfig"));
    Player.Unit->SetIsActive(true);
    const auto bring = [this](Vector3 place) {
        Player.Unit->Body()->Transform()->SetPosition({0, 0, 0});
        Rest->Resolve<IPlayerRepositioningService>()->BringToPoint(place, {1, 0, 0, 0}).Forget();
        for (int i = 0; i < 20; ++i) FrameLoop::Step(1 / 60.0f);
        return Distance(Player.Unit->Body()->Position(), place) < 1;
    };
    EXPECT_TRUE(bring({3, 5, 0}));
    EXPECT_FALSE(bring({3, 1, 0})) << "he is there already";
}

}  // namespace
}  // namespace game
