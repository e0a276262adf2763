#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "game/common/Ids.h"

namespace game {
using namespace engine;

struct TutorialProgressState {
    std::vector<TutorialEventId> CompletedEvents;
    std::vector<std::string> CompletedSequences;

    DESCRIBED(TutorialProgressState)
};

struct InternalStatsState {
    OrderedMap<std::string, int> Data;    // counters by name
    OrderedMap<int, int> SlowFrameRatio;  // %, by campaign level
    int CumulativeIncome = 0;             // all cash ever granted
    int CumulativeExpense = 0;            // all cash ever spent
    int AdWatchedCount = 0;
    int RewardedAdWatchedCount = 0;
    int InterstitialAdWatchedCount = 0;
    int RewardedAdLastWatchedAtCampaignLevel = 0;
    float InScreenDuration = 0;      // s
    float TotalPlaytimeSeconds = 0;  // s

    DESCRIBED(InternalStatsState)
};

struct QualityState {
    std::optional<int> QualityIndex;

    DESCRIBED(QualityState)
};
/// A place on the ground.
struct PlaceState {
    float X = 0, Z = 0;  // m

    DESCRIBED(PlaceState)
};
struct PlayerState {
    OrderedMap<std::string, bool> Tags;
    std::optional<PlaceState> LastPlace;  // in the streets; none: he hasn't been there yet

    DESCRIBED(PlayerState)
};
struct RateUsState {
    bool IsRatingSend = false;

    DESCRIBED(RateUsState)
};
struct SafeHouseState {
    bool IsInSafeHouse = false;

    DESCRIBED(SafeHouseState)
};

}  // namespace game
