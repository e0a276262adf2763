#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Log.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/loop/Waits.h"
#include "engine/program/Application.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Content.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/Windows.h"
#include "game/metagame/services/IPerformanceService.h"
#include "game/start/RootLifetimeScope.h"
#include "game/start/StartFailure.h"
#include "game/start/StartStates.h"
#include "tests/engine/services/ScriptedServices.h"

namespace {

using namespace game;

/// Starts the game like the program does, without a window.
struct StartTest : testing::Test {
    std::string Content = engine::Content::Folder();
    std::filesystem::path Folder = std::filesystem::temp_directory_path() / ("start_" + std::to_string(getpid()));

    void SetUp() override {
        std::filesystem::create_directories(Folder / "ui");
        Preferences::Open((Folder / "preferences.json").string());
    }
    void TearDown() override {
        FrameLoop::Reset();
        Preferences::Close();
        engine::Content::SetFolder(Content);
        Windows::ReloadTheme();
        std::filesystem::remove_all(Folder);
    }
    void Restart() {
        FrameLoop::Reset();
        Preferences::Open((Folder / "preferences.json").string());
    }
    static void Start(bool loadsRemoteData = false) {
        SceneObject* game = SceneObject::Create("Game", nullptr, false);
        game->Add<RootLifetimeScope>()->BuildLoadRemoteData = loadsRemoteData;
        game->SetActive(true);
    }
    static std::string StateAfter(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 60.0f) FrameLoop::Step(1 / 60.0f);
        return Query::Ask("state");
    }
};

TEST_F(StartTest, ArrivesAtLoginAndFindsItsSavedGameAgain) {
    Start();
    EXPECT_EQ(StateAfter(1), "\"LoginGameState\"");
    const std::string created = Query::Ask("save.CreatedAt");
    FrameLoop::Finish();
    Restart();
    Start();
    EXPECT_EQ(StateAfter(1), "\"LoginGameState\"");
    EXPECT_EQ(Query::Ask("save.CreatedAt"), created);
}

TEST_F(StartTest, TheQualityLevelHoldsFromTheStart) {
    Start();
    StateAfter(1);
    Query::Game().Resolve<IPerformanceService>()->SetIsBattleStarted(true);
    EXPECT_GE(Application::TargetFrameRate(), 30);
}

TEST_F(StartTest, MissingRemoteValuesDoNotDelayIt) {
    for (bool isReachable : {false, true}) {
        auto& remote = UseScripted<ScriptedRemoteData>();
        if (isReachable) remote.Dependencies.TrySetResult(RemoteDependencies::Available);
        Start(true);
        EXPECT_EQ(StateAfter(1), "\"ServicesInitializeState\"");
        EXPECT_EQ(StateAfter(15), "\"LoginGameState\"") << isReachable;
        Restart();
    }
}

TEST_F(StartTest, UnknownRemoteValuesAreIgnored) {
    for (const char* feature : {"PoliceWaveId", "OverrideSceneId"}) {
        auto& remote = UseScripted<ScriptedRemoteData>();
        remote.Info = {.Status = RemoteFetchStatus::Success};
        remote.Active = {
            {"config_transform_GameConfig", std::string("{\"GameFeatures\": {\"") + feature + "\": \"Later\"}}"}};
        remote.Dependencies.TrySetResult(RemoteDependencies::Available);
        remote.Fetched.TrySetResult();
        remote.Activated.TrySetResult();
        Start(true);
        EXPECT_EQ(StateAfter(2), "\"LoginGameState\"") << feature;
        EXPECT_NE(Log::Errors().back().find("Later"), std::string::npos) << feature;
        Restart();
    }
}

TEST_F(StartTest, ReportsAMissingConfiguration) {
    std::filesystem::copy(std::filesystem::path(Content) / "ui", Folder / "ui",
                          std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
    engine::Content::SetFolder(Folder.string());
    Start();
    EXPECT_EQ(StateAfter(0.1f), "\"Failed\"");
    EXPECT_FALSE(Log::Errors().empty());
}

struct BrokenState final : AbstractWaitingState {
    using AbstractWaitingState::AbstractWaitingState;
    void Exit() override {}
    Task<> Run() override {
        co_await NextFrame{};
        throw InvalidOperationError("The cellar is flooded");
    }
};
TEST_F(StartTest, ReportsAFailingService) {
    BrokenState state(nullptr);
    state.Enter();
    EXPECT_FALSE(StartFailure::HasHappened());
    FrameLoop::Step(0.1f);
    FrameLoop::Step(0.1f);
    EXPECT_TRUE(StartFailure::HasHappened());
    EXPECT_NE(Log::Errors().back().find("The cellar is flooded"), std::string::npos);
}

}  // namespace
