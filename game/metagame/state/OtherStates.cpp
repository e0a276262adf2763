#include "game/metagame/state/OtherStates.h"

namespace game {

DESCRIBE(TutorialProgressState, CompletedEvents, CompletedSequences)
DESCRIBE(InternalStatsState, Data, SlowFrameRatio, CumulativeIncome, CumulativeExpense, AdWatchedCount,
         RewardedAdWatchedCount, InterstitialAdWatchedCount, RewardedAdLastWatchedAtCampaignLevel, InScreenDuration,
         TotalPlaytimeSeconds)
DESCRIBE(QualityState, QualityIndex)
DESCRIBE(PlaceState, X, Z)
DESCRIBE(PlayerState, Tags, LastPlace)
DESCRIBE(RateUsState, IsRatingSend)
DESCRIBE(SafeHouseState, IsInSafeHouse)

}  // namespace game
