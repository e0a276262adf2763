#pragma once
#include <cstdint>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// How a computer drives: speeds in m/s, distances in metres, times in seconds.
struct BaseAIConfig {
    float MaxSpeed = 80, MinSpeed = 6;
    float SetSteerAngleMultiplayer = 2;  // steering per share of the car's own maximum angle
    float OffsetToTargetPoint = 5, SpeedFactorToTargetPoint = 0.5f;  // distance it steers ahead, plus seconds of travel
    float OffsetTurnPrediction = 11,
          SpeedFactorToTurnPrediction = 0.6f;  // distance at which it looks for bends, plus this many seconds of travel
    float LookAngleSppedFactor = 30;           // degrees of bend at which it drives slowest
    float ReverseWaitTime = 2, ReverseTime = 2;
    float BetweenReverseTimeForReset = 6;  // if stuck again within this time, it is put back on its wheels

    DESCRIBED(BaseAIConfig)
};
struct RaceAIConfig {
    float Aggressiveness = 0.5f;  // 1: never slows down for cars ahead
    float ObstacleHitDistance = 15, HitPointHeight = 0.5f;
    float ChangeHorizontalOffsetSpeed = 3;  // m/s
    float OffsetForMainHitPoints = 0.7f, OffsetForMainHitDirections = 0.8f, OffsetForAdditionalHitPoints = 1.2f;
    float MainHitDellayTime = 0.4f, AdditionalHitDellayTime = 0.6f;

    DESCRIBED(RaceAIConfig)
};
struct DriftAIConfig {
    float ObstacleHitDistance = 15, HitPointHeight = 0.5f;
    float HitDellayTime = 0.5f;

    DESCRIBED(DriftAIConfig)
};
struct PursuitAIConfig {
    std::uint32_t ObstacleHitMask = 179457;
    float HitPointHeight = 0.5f;
    float VisibilityArea = 150, VisibilityAreaIgnoreObstacle = 30;
    float HitDellayTime = 5;

    DESCRIBED(PursuitAIConfig)
};

struct BaseAIConfigAsset {
    virtual ~BaseAIConfigAsset() = default;
    BaseAIConfig AIConfig;
    DESCRIBED(BaseAIConfigAsset)
};
struct RaceAIConfigAsset : BaseAIConfigAsset {
    game::RaceAIConfig RaceAIConfig;
    DESCRIBED(RaceAIConfigAsset)
};
struct DriftAIConfigAsset : BaseAIConfigAsset {
    game::DriftAIConfig DriftAIConfig;
    DESCRIBED(DriftAIConfigAsset)
};
struct PursuitAIConfigAsset : BaseAIConfigAsset {
    game::PursuitAIConfig PursuitAIConfig;
    DESCRIBED(PursuitAIConfigAsset)
};

}  // namespace game
