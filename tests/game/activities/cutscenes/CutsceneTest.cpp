/*
 * Plays a small cutscene in the running game and checks what it does to the hero, the camera and
 * the people, things and cars around it. The fixture builds a stage with two placeholders, which a
 * timeline moves, and rebinders that let the real hero and camera take their parts. Play starts it
 * through the cutscene manager; tests then step frames, 60 to a second, or cancel it, and
 * ExpectFree checks that the game is back to normal. Tests that need another cutscene change the
 * timeline, bindings or rebinders before they call Play.
 */
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/JsonReader.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Templates.h"
#include "engine/timeline/TimelinePlayer.h"
#include "game/activities/cutscenes/CutsceneProviders.h"
#include "game/activities/cutscenes/CutsceneRebinders.h"
#include "game/activities/cutscenes/ICutsceneManager.h"
#include "game/activities/cutscenes/IStoryScenes.h"
#include "game/activities/cutscenes/SequentialCutscene.h"
#include "game/activities/cutscenes/TimelineTimeScale.h"
#include "game/camera/ICameraManager.h"
#include "game/camera/IThirdPersonCamera.h"
#include "game/city/crowd/CityCrowdSpawner.h"
#include "game/city/crowd/CityCrowdStopAreaStorage.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/units/IUnit.h"
#include "game/units/UnitPreset.h"
#include "game/units/UnitUtils.h"
#include "game/units/animator/IUnitAnimator.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/npc/ClosedGround.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcPlay.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/ragdoll/IRagdoll.h"
#include "game/units/state/IUnitState.h"
#include "tests/game/WholeGameTest.h"

namespace game {
namespace {

//  s        0          1          2
//  Hero     |--from 2 m to 6 m----|   the placeholder's path, relative to the stage at (0, 0, 20)
//  Camera   |--above him----------|
struct CutsceneTest : WholeGameTest {
    // The director keeps only a pointer to it, so it belongs to the fixture, which outlives the
    // reset in TearDown. Both tracks end at 2 s, after 120 frames.
    Timeline Course;
    SceneObject* Stage = nullptr;
    SequentialCutscene* Cutscene = nullptr;
    // Its token goes into each Play; once it is cancelled, another run needs a new source.
    CancellationSource Cancellation;

    void SetUp() override {
        WholeGameTest::SetUp();
        ReadJson(R"({"Tracks": [
            {"$type": "PoseTrack", "Name": "Hero", "Keys": [
                {"Time": 0, "Position": [0, 0, 2]}, {"Time": 2, "Position": [0, 0, 6]}]},
            {"$type": "PoseTrack", "Name": "Camera", "Keys": [
                {"Time": 0, "Position": [0, 5, 0], "FieldOfView": 33}, {"Time": 2, "Position": [0, 5, 0], "FieldOfView": 33}]}]})",
                 "t.json", Course);
        // Inactive while it is put together, so that its components start with their fields
        // already set.
        Stage = SceneObject::Create("Stage", nullptr, false);
        Stage->GetTransform().SetPosition({0, 0, 20});
        SceneObject* hero = SceneObject::Create("Hero", &Stage->GetTransform());
        SceneObject* skin = SceneObject::Create("Skin", &hero->GetTransform());
        SceneObject* camera = SceneObject::Create("Camera", &Stage->GetTransform());
        auto* director = Stage->Add<TimelinePlayer>();
        director->Course = &Course;
        // Tests refer to these by index: 0 is the hero's placeholder, 1 the camera's.
        director->Bindings = {{"Hero", hero}, {"Camera", camera}};
        Cutscene = Stage->Add<SequentialCutscene>();
        Cutscene->director = director;
        auto unit = std::make_shared<UnitRebinder>();
        unit->root = &hero->GetTransform();
        unit->skin = skin->Add<Animator>();
        unit->unitProvider = std::make_shared<CutscenePlayerUnitProvider>();
        auto eye = std::make_shared<CameraRebinder>();
        eye->cameraTransform = &camera->GetTransform();
        Cutscene->rebindBundleSet.push_back({director, {unit, eye}});
        // Starts the components; the stage is then off again until the cutscene plays, as the
        // first test expects.
        Stage->SetActive(true);
    }
    static ICutsceneManager& Manager() { return *Query::Game().Resolve<ICutsceneManager>(); }
    static ICameraManager& Cameras() { return *Query::Game().Resolve<ICameraManager>(); }
    static IUnit& Player() { return *Query::Game().Resolve<IPlayerProvider>()->Player(); }
    static bool IsInvulnerable() {
        return UnitAttributesUtility::HasAttribute(&Player(), UnitAttributesUtility::Invulnerable);
    }
    Task<> Play() { return Manager().PrepareAndPlayCutscene(Cutscene, Cancellation.Token()); }
    // What has to hold after an end of whatever kind, be it finished, cancelled or failed: the
    // hero can be hurt again, the stage is off and the game's camera is back.
    void ExpectFree() {
        EXPECT_FALSE(Manager().IsPlaying());
        EXPECT_FALSE(Player().State()->IsCinematicPlaying());
        EXPECT_FALSE(IsInvulnerable());
        EXPECT_FALSE(Stage->IsActive());
        EXPECT_TRUE(Cameras().GetCamera(CameraType::Game)->IsActive());
    }
};

TEST_F(CutsceneTest, TheHeroPlaysThePlaceholdersPart) {
    EXPECT_FALSE(Stage->IsActive()) << "it is there only while it plays";
    const auto playing = Play();
    Step(60);
    EXPECT_TRUE(Manager().IsPlaying());
    EXPECT_TRUE(Player().State()->IsCinematicPlaying());
    EXPECT_TRUE(IsInvulnerable()) << "he can't defend himself";
    // After 1 s the placeholder is halfway from 2 to 6, at 4, and the stage adds its 20.
    EXPECT_NEAR(Player().Body()->Transform()->Position().z, 24, 0.3f);
    const ICamera& camera = *Cameras().GetCamera(CameraType::None);
    EXPECT_TRUE(camera.IsActive());
    // 33 is the field of view in the camera's track, so the track does reach the real camera.
    EXPECT_FLOAT_EQ(camera.FOV(), 33);
    Step(70);
    EXPECT_EQ(playing.GetState(), TaskState::Succeeded);
    ExpectFree();
    EXPECT_NEAR(Player().Body()->Position().z, 26, 0.5f);
}

TEST_F(CutsceneTest, AHeroLyingInTheStreetStandsInIt) {
    Player().Animator()->Ragdoll()->Activate();
    Step(10);
    const auto playing = Play();
    Step(5);
    EXPECT_FALSE(Player().Animator()->Ragdoll()->IsRagdolled());
    // The path starts at 20 + 2 = 22, and 5 frames carry him about 0.17 further, well within the
    // tolerance.
    EXPECT_NEAR(Player().Body()->Transform()->Position().z, 22, 0.5f);
    Cancellation.Cancel();
    Step(3);
}

TEST_F(CutsceneTest, PassersByMakeRoomForIt) {
    NpcPlay::Bring("Student", 2, 4);
    Step(2);
    const auto all = Query::Game().Resolve<INpcProvider>()->ActiveNPC().Items();
    ASSERT_GE(all.size(), 2u);
    IUnit* const people[] = {all.end()[-2]->Unit(), all.end()[-1]->Unit()};
    for (IUnit* unit : people) Query::Game().Resolve<ICityCrowdService>()->Insert(unit);
    people[0]->Body()->Transform()->SetPosition({1, 0, 24});
    people[1]->Body()->Transform()->SetPosition({15, 0, 24});
    EXPECT_FALSE(ClosedGround::IsAt({0, 0, 24}));
    const auto playing = Play();
    // No frame has passed since Play, so the ground must be cleared before it first waits. One of
    // them stands 1 m from the hero's path and goes, the other 15 m away and stays.
    EXPECT_FALSE(people[0]->IsActive()) << "he stood beside the hero";
    EXPECT_TRUE(people[1]->IsActive());
    EXPECT_TRUE(ClosedGround::IsAt({0, 0, 24}));
    Cancellation.Cancel();
    Step(3);
    EXPECT_FALSE(ClosedGround::IsAt({0, 0, 24}));
}

TEST_F(CutsceneTest, NobodyNewComesWhileItPlays) {
    auto& areas = *Query::Game().Resolve<ICityCrowdStopAreaStorage>();
    areas.AddStopArea(std::make_shared<SphereCrowdStopArea>("Fight", Vector3{60, 0, 24}, 5.0f));
    // Tries to spawn somebody at x and gives him straight back, so that one try doesn't influence
    // the next.
    const auto comes = [](float x) {
        NpcNavmeshSpawnAreaSegment there;
        there.SquareCenter = {x, 0, 24};
        there.Radius = 3;
        IUnit* unit = Query::Game().Resolve<ICityCrowdSpawner>()->TrySpawn(there, true);
        if (unit != nullptr) Query::Game().Resolve<ICityCrowdSpawner>()->Return(unit);
        return unit != nullptr;
    };
    // The stop area at 60 doesn't prevent this spawn by itself; it does so once the cutscene
    // plays. 30 is neither in that area nor near the stage.
    EXPECT_TRUE(comes(0) && comes(60));
    const auto playing = Play();
    EXPECT_FALSE(comes(0)) << "he'd stand in the picture";
    EXPECT_FALSE(comes(60)) << "the camera may turn to where the mission is played";
    EXPECT_TRUE(comes(30));
    Cancellation.Cancel();
    Step(3);
    areas.RemoveStopArea("Fight");
}

TEST_F(CutsceneTest, TheDeadDontActInIt) {
    // A second thug is needed to take over the part when the first is killed.
    NpcPlay::Bring("Thug", 2, 8);
    Step(2);
    CutsceneEnemyUnitProvider first;
    first.preset = Assets::Load<UnitPreset>("Thug");
    first.Prepare(Query::Game());
    IUnit* fallen = first.Unit();
    ASSERT_NE(fallen, nullptr);
    UnitUtils::Kill(fallen);
    Step(5);
    ASSERT_NE(first.Unit(), nullptr);
    // Unit is asked again without another Prepare, so the provider itself has to notice the death
    // and choose somebody else.
    EXPECT_NE(first.Unit(), fallen);
}

TEST_F(CutsceneTest, WhateverLiesInThePictureStandsAgain) {
    DestroyableProps* things[2];
    for (int i = 0; i < 2; ++i) {
        auto* thing = things[i] = Templates::Make("Bin")->Get<DestroyableProps>();
        // One bin is beside the path at x = 2, the other far off at 42. Both are used and pushed
        // by 1 m, to 3 and 43, and only the near one has to be put back.
        thing->Initialize({2 + 40 * static_cast<float>(i), 0, 24}, Quaternion{1, 0, 0, 0});
        thing->FirstInteraction();
        thing->GetTransform().SetPosition(thing->GetTransform().Position() + Vector3{1, 0, 0});
    }
    const auto playing = Play();
    EXPECT_FALSE(things[0]->IsInteractionHappened());
    EXPECT_FLOAT_EQ(things[0]->GetTransform().Position().x, 2);
    EXPECT_TRUE(things[1]->IsInteractionHappened()) << "out of the picture";
    Cancellation.Cancel();
    Step(3);
}

TEST_F(CutsceneTest, ParkedCarsMakeRoomForIt) {
    const auto park = [](Vector3 place) {
        SceneObject* car = Templates::Make("SaloonCar");
        car->GetTransform().SetPosition(place);
        return car;
    };
    const auto isHidden = [](const SceneObject* car) {
        return car->GetAllInChildren<Renderer>().front()->IsForcedOff();
    };
    // The first is on the hero's path, the second close to the camera at {0, 5, 20}, the third 6 m
    // aside. Playing moves the first, stops the second from being drawn and leaves the third as it
    // is.
    const SceneObject *onHisWay = park({0, 0, 24}), *beforeTheCamera = park({0, 3, 21}), *aside = park({6, 0, 24});
    const auto playing = Play();
    EXPECT_GT(std::abs(onHisWay->GetTransform().Position().z - 24), 4) << "the hero would stand in it";
    EXPECT_TRUE(isHidden(beforeTheCamera));
    EXPECT_FALSE(isHidden(aside));
    EXPECT_EQ(aside->GetTransform().Position().z, 24);
    Cancellation.Cancel();
    Step(3);
    EXPECT_FALSE(isHidden(beforeTheCamera));
}

TEST_F(CutsceneTest, InterruptedItReleasesTheHero) {
    const auto playing = Play();
    Step(20);
    Cancellation.Cancel();
    Step(3);
    // A cancelled cutscene still counts as succeeded, so whoever awaits it goes on as after a full
    // one.
    EXPECT_EQ(playing.GetState(), TaskState::Succeeded);
    ExpectFree();
    // After 20 frames he had come only to about 22.7; the path ends at 20 + 6 = 26.
    EXPECT_NEAR(Player().Body()->Position().z, 26, 0.5f) << "where its end would have put him";
}

TEST_F(CutsceneTest, TheGameGoesOnWithoutAStoryScene) {
    // The task has to succeed within 10 frames even though the scene can't be shown, or whoever
    // awaits it couldn't go on.
    const auto showing = Query::Game().Resolve<IStoryScenes>()->ShowAsync(GameObjectAssetId("Gone"), {}, {});
    Step(10);
    EXPECT_EQ(showing.GetState(), TaskState::Succeeded);
    ExpectFree();
}

TEST_F(CutsceneTest, MayChangeItsOwnSpeed) {
    // Speed sets the time scale to 2 from the start. Rest is bound to nothing; its key at 2 s
    // gives the timeline its length.
    ReadJson(R"({"Tracks": [
        {"$type": "PropertyTrack", "Name": "Speed", "Property": "timeScale", "Keys": [{"Time": 0, "Value": [2, 0, 0]}]},
        {"$type": "PropertyTrack", "Name": "Rest", "Property": "timeScale", "Keys": [{"Time": 2, "Value": [2, 0, 0]}]}]})",
             "t.json", Course);
    Stage->Add<TimelineTimeScale>();
    Cutscene->director->Bindings = {{"Speed", Stage}};
    Cutscene->rebindBundleSet.clear();
    const auto playing = Play();
    // At double speed 50 frames reach 1.67 s and 70 reach 2.33 s; at normal speed the 2 s would
    // take 120.
    Step(50);
    EXPECT_TRUE(playing.IsRunning());
    Step(20);
    EXPECT_FALSE(playing.IsRunning()) << "2 s at twice the speed";
}

TEST_F(CutsceneTest, WithoutItsCarItReleasesTheHero) {
    auto car = std::make_shared<CarRebinder>();
    car->CutsceneCarProvider = std::make_shared<PlayerCutsceneCarProvider>();
    // Joins the rebinders that work, so ExpectFree also shows that their part is undone when one
    // fails.
    Cutscene->rebindBundleSet[0].Rebinders.push_back(car);
    const auto playing = Play();
    Step(3);
    try {
        playing.Result();
        ADD_FAILURE();
    } catch (const Error& error) {
        EXPECT_STREQ(error.what(), "Car for cutscene rebinding not found!");
    }
    ExpectFree();
}

TEST_F(CutsceneTest, TheHeroHoldsAThingAndFollowsAMarker) {
    const auto hero = std::make_shared<CutscenePlayerUnitProvider>();
    SceneObject* marker = Cutscene->director->Bindings[0].Object.Get();
    // A Ref turns false once its object is destroyed, which the check at the end relies on.
    const Ref<SceneObject> letter = SceneObject::Create("Letter", &Stage->GetTransform());
    auto follow = std::make_shared<FollowUnitToTransform>();
    follow->TargetTransform = &marker->GetTransform();
    follow->UnitProvider = hero;
    auto hold = std::make_shared<GameObjectRebinder>();
    hold->GameObject = letter;
    hold->unitProvider = hero;
    // Replaces both rebinders of SetUp: here the hero only follows the marker, and the letter goes
    // into his right hand.
    Cutscene->rebindBundleSet[0].Rebinders = {follow, hold};
    const auto playing = Play();
    Step(60);
    EXPECT_NEAR(Player().Body()->Transform()->Position().z, 24, 0.3f);
    EXPECT_EQ(letter->GetTransform().Parent(), Player().Animator()->GetBone(HumanBone::RightHand));
    Step(70);
    EXPECT_EQ(playing.GetState(), TaskState::Succeeded);
    EXPECT_FALSE(letter) << "it was the cutscene's";
    ExpectFree();
}

TEST_F(CutsceneTest, WithoutTheHeroAndWithItsOwnCamera) {
    auto away = std::make_shared<UnitDisableRebinder>();
    away->UnitProvider = std::make_shared<CutscenePlayerUnitProvider>();
    away->targetPosition = &SceneObject::Create("Back", nullptr)->GetTransform();
    away->targetPosition->SetPosition({3, 0, 30});
    auto eye = std::make_shared<ResetCutsceneCamera>();
    // A camera on the placeholder itself, which the track keeps 5 m up, does the work of the
    // CameraRebinder.
    eye->targetCamera = Cutscene->director->Bindings[1].Object->Add<Camera>();
    eye->targetCamera->FieldOfView = 41;
    Cutscene->rebindBundleSet[0].Rebinders = {away, eye};
    const auto playing = Play();
    Step(60);
    EXPECT_FALSE(Player().Body()->Transform()->Object().IsActive());
    EXPECT_NEAR(Cameras().GetCamera(CameraType::None)->GetTransform()->Position().y, 5, 0.01f);
    Step(70);
    EXPECT_EQ(playing.GetState(), TaskState::Succeeded);
    EXPECT_TRUE(Player().Body()->Transform()->Object().IsActive());
    EXPECT_NEAR(Player().Body()->Position().z, 30, 0.5f);
    ExpectFree();
}

TEST_F(CutsceneTest, ATrackMovesABone) {
    auto hips = std::make_shared<UnitBoneGameObjectRebinder>();
    hips->isPlayer = true;
    hips->targetBone = "Hips";
    hips->sourceBone = Cutscene->director->Bindings[0].Object;
    Cutscene->rebindBundleSet[0].Rebinders = {hips};
    const auto playing = Play();
    Step(5);
    // The first track now drives the hero's own bone instead of the placeholder it was bound to.
    EXPECT_EQ(Cutscene->director->Outputs()[0].Target.Object(),
              &Player().Animator()->GetBone(HumanBone::Hips)->Object());
    Cancellation.Cancel();
    Step(3);

    hips->targetBone = "Tail";
    // The old source stays cancelled, so the next Play needs a fresh token to get as far as the
    // bone that can't be found.
    Cancellation = {};
    const auto failing = Play();
    Step(3);
    EXPECT_THROW(failing.Result(), InvalidOperationError);
    ExpectFree();
}

}  // namespace
}  // namespace game
