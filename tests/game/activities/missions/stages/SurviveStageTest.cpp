#include "game/activities/missions/stages/SurviveStage.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "game/activities/missions/stages/KillEnemyInWavesStage.h"

namespace game {
namespace {

TEST(SurviveStageTest, TheMoreEnemiesTheLongerUntilTheNextOne) {
    const SurviveSpawnDelayStrategy strategy{{{5, 3}, {0, 0.5f}, {2, 1}}};
    EXPECT_EQ(strategy.GetSpawnDelay(2), 3) << "nothing above the first entry fits";
    EXPECT_EQ(strategy.GetSpawnDelay(7), 3);
    const SurviveSpawnDelayStrategy sorted{{{0, 0.5f}, {2, 1}, {5, 3}}};
    EXPECT_EQ(sorted.GetSpawnDelay(1), 0.5f);
    EXPECT_EQ(sorted.GetSpawnDelay(4), 1);
    EXPECT_EQ(sorted.GetSpawnDelay(5), 3);
    EXPECT_EQ(SurviveSpawnDelayStrategy{}.GetSpawnDelay(3), 0);
}

TEST(SurviveStageTest, AWaveComesInOrderOrShuffled) {
    SurviveWave wave;
    wave.Enemies.resize(6);
    wave.SurviveWaveStrategy = SurviveWaveStrategy::Linear;
    const std::vector<int> order{0, 1, 2, 3, 4, 5};
    EXPECT_EQ(SurviveStageConfig::GetWaveEnemyIndices(wave), order);
    wave.SurviveWaveStrategy = SurviveWaveStrategy::Random;
    std::vector<int> shuffled = SurviveStageConfig::GetWaveEnemyIndices(wave);
    std::sort(shuffled.begin(), shuffled.end());
    EXPECT_EQ(shuffled, order);
}

TEST(KillEnemyInWavesStageTest, TheNextWaveComesWhenHalfOfTheFirstIsLeft) {
    KillEnemyInWavesStageConfig config;
    EXPECT_GE(config.MinAliveEnemyAmount(), 1) << "else none would ever come";
    config.Waves.Waves.resize(2);
    config.Waves.Waves[0].NpcAmount = 5;
    config.Waves.Waves[0].CarSet.resize(1);
    config.Waves.Waves[0].CarSet[0].NpcPassengerSet.resize(3);
    EXPECT_EQ(config.FirstWaveNpcAmount(), 8);
    EXPECT_EQ(config.MinAliveEnemyAmount(), 4);
}

}  // namespace
}  // namespace game
