/*
 * Keeps the player's statistics inside the saved game. Getters read the state through Stats(), and
 * each change edits it in place and then asks the storage to save. Nothing is cached here, so a
 * replaced or discarded state shows at once. A game must exist before any call, since the
 * storage's Get() fails without one.
 */
#include "game/metagame/services/InternalStatsProvider.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "engine/base/Math.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"

namespace game {

BINDING(InternalStatsProvider) { builder.Bind<IInternalStatsProvider, InternalStatsProvider>(); }

namespace {

// Adds in 64 bits, because overflow of a signed int is undefined. For example 2147483647 + 1 gives
// 2147483648 exactly, which is then clamped back to 2147483647.
void Add(int& sum, int amount) {  // stops at the ends of its range
    std::int64_t exact = std::int64_t{sum} + amount;
    sum = static_cast<int>(
        std::clamp<std::int64_t>(exact, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

}  // namespace

InternalStatsProvider::InternalStatsProvider(IGameStateStorage* gameStateStorage)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")) {}

// Fetch this anew for each use and don't hold on to it, because the storage can switch to another
// state.
InternalStatsState& InternalStatsProvider::Stats() { return _gameStateStorage.Get()->InternalStats; }

int InternalStatsProvider::CumulativeIncome() { return Stats().CumulativeIncome; }
int InternalStatsProvider::CumulativeExpense() { return Stats().CumulativeExpense; }
int InternalStatsProvider::AdWatchedCount() { return Stats().AdWatchedCount; }
int InternalStatsProvider::RewardedAdWatchedCount() { return Stats().RewardedAdWatchedCount; }
int InternalStatsProvider::InterstitialAdWatchedCount() { return Stats().InterstitialAdWatchedCount; }
int InternalStatsProvider::RewardedAdLastWatchedAtCampaignLevel() {
    return Stats().RewardedAdLastWatchedAtCampaignLevel;
}
float InternalStatsProvider::InScreenDuration() { return Stats().InScreenDuration; }
float InternalStatsProvider::InGameDuration() { return Stats().TotalPlaytimeSeconds; }

int InternalStatsProvider::GetStatValue(std::string_view name) {
    AssertUtils::NotEmpty(name, "statName");
    // Find leaves the map as it is, so asking for an unknown name adds no entry to the save.
    const int* value = Stats().Data.Find(std::string(name));
    return value == nullptr ? 0 : *value;
}
void InternalStatsProvider::IncrementStatValue(std::string_view name) {
    AssertUtils::NotEmpty(name, "statName");
    // Indexing adds a missing name at 0, so the first increment makes it 1.
    Add(Stats().Data[std::string(name)], 1);
    _gameStateStorage.Save();
}
void InternalStatsProvider::IncrementCumulativeIncome(int amount) {
    Add(Stats().CumulativeIncome, amount);
    _gameStateStorage.Save();
}
void InternalStatsProvider::IncrementCumulativeExpense(int amount) {
    Add(Stats().CumulativeExpense, amount);
    _gameStateStorage.Save();
}
void InternalStatsProvider::WatchAd() {
    Add(Stats().AdWatchedCount, 1);
    _gameStateStorage.Save();
}
void InternalStatsProvider::WatchRewardedAd() {
    // AdWatchedCount is left alone; a caller that wants the total raised must call WatchAd too.
    Add(Stats().RewardedAdWatchedCount, 1);
    Stats().RewardedAdLastWatchedAtCampaignLevel = 0;
    _gameStateStorage.Save();
}
void InternalStatsProvider::WatchInterstitialAd() {
    Add(Stats().InterstitialAdWatchedCount, 1);
    _gameStateStorage.Save();
}
void InternalStatsProvider::SetInScreenDuration(float value) {
    Stats().InScreenDuration = value;
    _gameStateStorage.Save();
}
void InternalStatsProvider::SetInGameDuration(float value) {
    Stats().TotalPlaytimeSeconds = value;
    _gameStateStorage.Save();
}

// Stores a whole percentage for the level, replacing an earlier one. Halves go to the even number:
// 0.125 becomes 12.5 and is kept as 12, while 0.375 becomes 37.5 and is kept as 38.
void InternalStatsProvider::AddSlowFrameRatio(int campaignLevel, double slowFrameRatio) {
    Stats().SlowFrameRatio[campaignLevel] = RoundHalfEven(slowFrameRatio * 100);
    _gameStateStorage.Save();
}
// Averages the stored percentages of levels 1 to campaignLevel, each level weighing the same. With
// 10 for level 1, 15 for level 2 and 40 for level 3, asking for level 2 gives 25 / 2 = 12.5,
// rounded to 12.
std::optional<int> InternalStatsProvider::GetAvgSlowFrameRatio(int campaignLevel) {
    double sum = 0;
    int count = 0;
    for (const auto& [level, ratio] : Stats().SlowFrameRatio.Items()) {
        if (level < 1 || level > campaignLevel) continue;
        sum += ratio;
        ++count;
    }
    // Without this check an empty range would divide zero by zero.
    return count == 0 ? std::nullopt : std::optional(RoundHalfEven(sum / count));
}

}  // namespace game
