/*
 * Boots the whole game for a test and takes it down again. SetUp fixes the random seed, opens a
 * preferences file for this process, activates the root scope, waits for the login state, then
 * loads the yard and moves the player to a spawn point. Neither of these last two is awaited: the
 * frames stepped after each give it time to finish, so their order and number matter. Derived
 * fixtures must call this SetUp before they use the container.
 */
#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <string>

#include "engine/base/Guid.h"
#include "engine/base/Random.h"
#include "engine/container/ObjectResolver.h"
#include "engine/container/Query.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Preferences.h"
#include "game/activities/repositioning/IPlayerRepositioningService.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/common/scene/ISceneLoader.h"
#include "game/start/RootLifetimeScope.h"

namespace game {

/// Starts the game like the program does, without a window, for a new player in the yard. Its services: Query::Game().
struct WholeGameTest : testing::Test {
    std::filesystem::path File =
        std::filesystem::temp_directory_path() / ("game_" + std::to_string(getpid()) + ".json");
    void SetUp() override {
        Random::SetSeed(1);
        RandomSeedProvider::SetGuidSeed(Guid::New());
        Preferences::Open(File.string());
        SceneObject* game = SceneObject::Create("Game", nullptr, false);
        game->Add<RootLifetimeScope>();
        game->SetActive(true);
        // Waits at most 1000 frames; the answer carries its own quotation marks.
        for (int i = 0; i < 100 && Query::Ask("state") != "\"LoginGameState\""; ++i) Step(10);
        Step(30);
        Query::Game().Resolve<ISceneLoader>()->Load("Yard", false).Forget();
        Step(4);
        Query::Game().Resolve<IPlayerRepositioningService>()->TryMoveToSpawnPoint().Forget();
        Step(30);
    }
    void TearDown() override {
        FrameLoop::Reset();
        Preferences::Close();
        // If there is no file of either name, remove just returns false.
        for (const char* ending : {"", ".last"}) std::filesystem::remove(File.string() + ending);
    }
    static void Step(int frames) {
        for (int i = 0; i < frames; ++i) FrameLoop::Step(1 / 60.0f);
    }
};

}  // namespace game
