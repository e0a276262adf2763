/*
 * Declares the statistics service that works directly on the saved game. It has no fields for the
 * numbers themselves: every method goes through the storage, so there is one source of truth and
 * changes last only as far as the storage saves them.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/services/IInternalStatsProvider.h"

namespace game {
using namespace engine;

class IGameStateStorage;
// A declaration is enough here, since the header only names a reference to it.
struct InternalStatsState;

class InternalStatsProvider final : public Implements<IInternalStatsProvider> {
public:
    explicit InternalStatsProvider(IGameStateStorage* gameStateStorage);

    int CumulativeIncome() override;
    int CumulativeExpense() override;
    int AdWatchedCount() override;
    int RewardedAdWatchedCount() override;
    int InterstitialAdWatchedCount() override;
    int RewardedAdLastWatchedAtCampaignLevel() override;
    float InScreenDuration() override;
    float InGameDuration() override;
    int GetStatValue(std::string_view name) override;
    void IncrementStatValue(std::string_view name) override;
    void IncrementCumulativeIncome(int amount) override;
    void IncrementCumulativeExpense(int amount) override;
    void WatchAd() override;
    void WatchRewardedAd() override;
    void WatchInterstitialAd() override;
    void SetInScreenDuration(float value) override;
    void SetInGameDuration(float value) override;
    void AddSlowFrameRatio(int campaignLevel, double slowFrameRatio) override;
    std::optional<int> GetAvgSlowFrameRatio(int campaignLevel) override;

private:
    // Gives the live statistics of the current game, so writing through the reference changes the
    // save and must be followed by Save().
    InternalStatsState& Stats();

    IGameStateStorage& _gameStateStorage;
};

}  // namespace game
