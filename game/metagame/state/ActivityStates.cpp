#include "game/metagame/state/ActivityStates.h"

namespace game {

DESCRIBE(MissionProgressState, IsCompleted, StagesCompleted, Attempts, StageAttempts, Fails)
DESCRIBE(MissionChainProgressState, ChainId, CompletedMissionsAmount, MissionProgress)
DESCRIBE(MissionChainSetProgressState, MissionChainSetProgress, AcceptedMissionChainId)
DESCRIBE(EncounterProgressState, ActivationAmount, CompleteAmount)
DESCRIBE(FreePlayEventsProgressState, ActivationAmount, CompleteAmount)
DESCRIBE(PausableTimerState, StartTime, PauseTime, Duration)
DESCRIBE(OutpostState, EarnTimer, Status)
DESCRIBE(OutpostProgressState, OutpostSet, CompleteAmount)
DESCRIBE(ChallengeProgressCompletionState, ChallengeId, CompletionTime)
DESCRIBE(ChallengeProgressState, CompleteAmount, CompletedChallenges)
DESCRIBE(ProgressionCounterState, Id, Current)
DESCRIBE(ProgressionState::CollectRewardLogEntry, RewardLevel, IsAlternateReward)
DESCRIBE(ProgressionState, Experience, CollectedRewardsLog, Counters, ProgressionScreenShown)
DESCRIBE_DERIVED(DistrictProgressionState, ProgressionState, DistrictId)
DESCRIBE(DistrictProgressionSetState, Districts)

}  // namespace game
