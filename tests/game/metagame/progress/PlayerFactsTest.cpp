/*
 * Checks three small facts about the player that are kept in the save: tags, whether a rating was
 * sent, and the chosen quality index. Each service is used over a storage in memory that gets
 * restarted, so the later answers have to come from saved data.
 */
#include <gtest/gtest.h>

#include "game/metagame/configuration/IQualitySettingsConfiguration.h"
#include "game/metagame/progress/PlayerTagsService.h"
#include "game/metagame/services/QualityIndexService.h"
#include "game/metagame/services/RateUsStateService.h"
#include "tests/game/fakes/MemoryGameStateStorage.h"

namespace game {
namespace {

TEST(PlayerTagsService, KeepsDisabledTags) {
    MemoryGameStateStorage storage;
    PlayerTagsService tags(&storage);
    EXPECT_FALSE(tags.IsTagExist("Suspect"));
    // Asking for the state of an unknown tag throws, so callers check that it exists first. A tag
    // that was switched off is still known and answers false.
    EXPECT_THROW(tags.IsTagActive("Suspect"), KeyNotFoundError);
    tags.SetTagActive("Suspect", true);
    tags.SetTagActive("Tester", true);
    tags.SetTagActive("Suspect", false);
    storage.Restart();
    EXPECT_TRUE(tags.IsTagExist("Suspect"));
    EXPECT_FALSE(tags.IsTagActive("Suspect"));
    EXPECT_EQ(tags.GetAllActiveTags(), std::vector<std::string>{"Tester"});
    EXPECT_EQ(tags.GetAllTags().Items().size(), 2u);
}

TEST(RateUsStateService, AsksOnce) {
    MemoryGameStateStorage storage;
    RateUsStateService rateUs(&storage);
    EXPECT_FALSE(rateUs.IsRatingSend());
    rateUs.SendRating();
    storage.Restart();
    EXPECT_TRUE(rateUs.IsRatingSend());
}

// Quality indices 1 to 5: higher with more memory.
struct SmallScale final : IQualitySettingsConfiguration {
    int MaxQualityIndex() const override { return 5; }
    QualityLevel MinimalQualityLevel() const override { return static_cast<QualityLevel>(1); }
    QualityLevel QualityLevelWithoutGraphicsCard() const override { return {}; }
    // Integer division makes the expected index easy to read: 4000 gives 4 and 1000 gives 1.
    QualityLevel CalculateQualityLevel(int systemRam) const override {
        return static_cast<QualityLevel>(systemRam / 1000);
    }
    // Throws so that the test fails if the quality is chosen by score instead of memory.
    QualityLevel CalculateQualityLevel(float) const override { throw Error("not by score"); }
    PerformanceSettingsData GetPerformanceSettings(QualityLevel, const ParametersQuality&) override {
        throw Error("not asked");
    }
    QualityLevel GetQuality(int) const override { return {}; }
    std::pair<QualityLevel, ParametersQuality> ConvertToQuality(int) const override { return {}; }
    int ConvertToQualityIndex(QualityLevel qualityLevel) const override { return static_cast<int>(qualityLevel); }
};

TEST(QualityIndexService, ChoosesOnceByMemory) {
    MemoryGameStateStorage storage;
    SmallScale scale;
    QualityIndexService quality(&storage, &scale);
    // Takes the state out of the storage for a moment, to ask before a game is loaded.
    std::shared_ptr<GameState> state = std::exchange(storage.State, nullptr);
    // The middle of 1 to 5. It is a stopgap that isn't kept: with the state back, the next call
    // chooses 4 by memory.
    EXPECT_EQ(quality.GetQualityIndex(0, 4000), 3);  // no game yet: the middle
    storage.State = state;
    EXPECT_EQ(quality.GetQualityIndex(0, 4000), 4);
    // 1000 alone would give 1, but the first choice was saved and wins, also after a restart.
    EXPECT_EQ(quality.GetQualityIndex(0, 1000), 4);
    storage.Restart();
    EXPECT_EQ(quality.GetQualityIndex(0, 1000), 4);
    quality.SetQualityIndex(7);  // from a version with more levels
    // An index above the maximum is cut from 7 to 5, and the corrected value is written to the
    // save.
    EXPECT_EQ(quality.GetQualityIndex(0, 1000), 5);
    EXPECT_EQ(storage.State->Quality.QualityIndex, 5);
    quality.SetQualityIndex(0);
    // Zero is a choice like the others and doesn't mean "not chosen yet"; memory would have given
    // 1.
    EXPECT_EQ(quality.GetQualityIndex(0, 1000), 0);
}

}  // namespace
}  // namespace game
