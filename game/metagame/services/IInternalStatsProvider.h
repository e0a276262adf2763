/*
 * Reads and updates the player's statistics: fixed totals, counters found by name, and slow frame
 * ratios by campaign level.
 */
#pragma once
#include <optional>
#include <string_view>

namespace game {

/// What the player has done so far, in numbers. Each change saves the game.
class IInternalStatsProvider {
public:
    virtual ~IInternalStatsProvider() = default;
    virtual int CumulativeIncome() = 0;
    virtual int CumulativeExpense() = 0;
    virtual int AdWatchedCount() = 0;
    virtual int RewardedAdWatchedCount() = 0;
    virtual int InterstitialAdWatchedCount() = 0;
    virtual int RewardedAdLastWatchedAtCampaignLevel() = 0;
    virtual float InScreenDuration() = 0;  // s
    virtual float InGameDuration() = 0;    // s
    // Gives 0 for a name that was never counted. The name must not be empty.
    virtual int GetStatValue(std::string_view name) = 0;
    virtual void IncrementStatValue(std::string_view name) = 0;
    virtual void IncrementCumulativeIncome(int amount) = 0;
    virtual void IncrementCumulativeExpense(int amount) = 0;
    // Counts only the overall total. The rewarded and interstitial calls keep their own counts and
    // don't add to this one.
    virtual void WatchAd() = 0;
    virtual void WatchRewardedAd() = 0;
    virtual void WatchInterstitialAd() = 0;
    virtual void SetInScreenDuration(float value) = 0;
    virtual void SetInGameDuration(float value) = 0;
    // A second ratio for the same level replaces the first.
    virtual void AddSlowFrameRatio(int campaignLevel, double slowFrameRatio) = 0;  // 0 to 1
    virtual std::optional<int> GetAvgSlowFrameRatio(int campaignLevel) = 0;        // %
};

}  // namespace game
