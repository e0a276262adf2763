#pragma once
#include <memory>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/common/Ids.h"
#include "game/metagame/core/ContentItem.h"
#include "game/metagame/core/OutpostStatus.h"

namespace game {

/// The saved progress of a chain's current mission.
struct MissionProgressState {
    bool IsCompleted = false;
    int StagesCompleted = 0;
    int Attempts = 0;       // since it was accepted
    int StageAttempts = 0;  // since the last completed stage
    int Fails = 0;          // since it was accepted

    DESCRIBED(MissionProgressState)
};
struct MissionChainProgressState {
    MissionChainId ChainId;
    int CompletedMissionsAmount = 0;
    MissionProgressState MissionProgress;

    DESCRIBED(MissionChainProgressState)
};
struct MissionChainSetProgressState {
    std::vector<std::shared_ptr<MissionChainProgressState>> MissionChainSetProgress;
    MissionChainId AcceptedMissionChainId;  // the chain whose mission is accepted and not completed

    DESCRIBED(MissionChainSetProgressState)
};

struct EncounterProgressState {
    int ActivationAmount = 0;
    int CompleteAmount = 0;

    DESCRIBED(EncounterProgressState)
};
struct FreePlayEventsProgressState {
    int ActivationAmount = 0;
    int CompleteAmount = 0;

    DESCRIBED(FreePlayEventsProgressState)
};

/// Started if StartTime is set; paused if PauseTime is later than StartTime.
struct PausableTimerState {
    DateTime StartTime;  // each pause moves it on
    DateTime PauseTime;
    TimeSpan Duration;

    DESCRIBED(PausableTimerState)
};
struct OutpostState {
    std::shared_ptr<PausableTimerState> EarnTimer;
    OutpostStatus Status{};  // initially none of the enum's values

    DESCRIBED(OutpostState)
};
struct OutpostProgressState {
    OrderedMap<OutpostId, std::shared_ptr<OutpostState>> OutpostSet;  // only those that the player has explored
    int CompleteAmount = 0;

    DESCRIBED(OutpostProgressState)
};

struct ChallengeProgressCompletionState {
    game::ChallengeId ChallengeId;
    double CompletionTime = 0;  // of the latest one; s of play time

    DESCRIBED(ChallengeProgressCompletionState)
};
struct ChallengeProgressState {
    int CompleteAmount = 0;  // including repeats
    std::vector<std::shared_ptr<ChallengeProgressCompletionState>> CompletedChallenges;

    DESCRIBED(ChallengeProgressState)
};

// ---- can be saved, but aren't in the saved game

struct ProgressionCounterState {
    ProgressionCounterId Id;
    int Current = 0;

    DESCRIBED(ProgressionCounterState)
};
struct ProgressionState {
    struct CollectRewardLogEntry {
        int RewardLevel = 0;
        bool IsAlternateReward = false;

        DESCRIBED(CollectRewardLogEntry)
    };

    int Experience = 0;
    std::vector<CollectRewardLogEntry> CollectedRewardsLog;
    std::vector<std::shared_ptr<ProgressionCounterState>> Counters;
    bool ProgressionScreenShown = false;

    DESCRIBED(ProgressionState)
};
struct DistrictProgressionState : ProgressionState {
    game::DistrictId DistrictId;

    DESCRIBED(DistrictProgressionState)
};
struct DistrictProgressionSetState {
    std::vector<std::shared_ptr<DistrictProgressionState>> Districts;

    DESCRIBED(DistrictProgressionSetState)
};

// ---- never saved

struct SideMissionProgressState {
    OrderedMap<SideMissionChainId, int> SequenceCompleteAmountSet;
    OrderedMap<SideMissionChainId, std::vector<int>> MissionsAttemptAmountSet;  // by the mission's index
    std::vector<ContentItem> LastCompletedLevelCasesReward;
    SideMissionChainId CurrentSideMissionChainId;
    SideMissionChainId LastCompletedSideMissionChainId;
    SideMissionChainId LastAcceptedSideMissionChainId;
    std::vector<SideMissionChainId> ProposedSideMissionChains;
    int CasesMetaGameShownCount = 0;
    int CurrentLevel = 0;
};
struct WorldProgressState {
    Vector3 CharacterPosition{0};
};

}  // namespace game
