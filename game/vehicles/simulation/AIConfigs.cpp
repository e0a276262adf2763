/*
 * Registers the settings of the computer drivers field by field with the engine's type
 * descriptions. The values shared by all drivers are listed once, through AIConfig in the base
 * asset; the three derived assets name that base and add only their own block, so a new field
 * needs an entry here.
 */
#include "game/vehicles/simulation/AIConfigs.h"

namespace game {

DESCRIBE(BaseAIConfig, MaxSpeed, MinSpeed, SetSteerAngleMultiplayer, OffsetToTargetPoint, SpeedFactorToTargetPoint,
         OffsetTurnPrediction, SpeedFactorToTurnPrediction, LookAngleSppedFactor, ReverseWaitTime, ReverseTime,
         BetweenReverseTimeForReset)
DESCRIBE(RaceAIConfig, Aggressiveness, ObstacleHitDistance, HitPointHeight, ChangeHorizontalOffsetSpeed,
         OffsetForMainHitPoints, OffsetForMainHitDirections, OffsetForAdditionalHitPoints, MainHitDellayTime,
         AdditionalHitDellayTime)
DESCRIBE(DriftAIConfig, ObstacleHitDistance, HitPointHeight, HitDellayTime)
DESCRIBE(PursuitAIConfig, ObstacleHitMask, HitPointHeight, VisibilityArea, VisibilityAreaIgnoreObstacle, HitDellayTime)
DESCRIBE(BaseAIConfigAsset, AIConfig)
DESCRIBE_DERIVED(RaceAIConfigAsset, BaseAIConfigAsset, RaceAIConfig)
DESCRIBE_DERIVED(DriftAIConfigAsset, BaseAIConfigAsset, DriftAIConfig)
DESCRIBE_DERIVED(PursuitAIConfigAsset, BaseAIConfigAsset, PursuitAIConfig)

}  // namespace game
