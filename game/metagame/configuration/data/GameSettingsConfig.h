#pragma once
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace game {
using namespace engine;

struct GameSettingsConfig {
    float SlowMotionDuration = 0;  // s, after a hit
    bool DisallowPlayOffline = false;
    float OffInternetInterval = 0.1f;             // s without a network until the popup shows
    Vector2 JoystickPosition{0};                  // canvas units; where the movement stick rests
    float PerformanceTrackingRestartPeriod = 10;  // s
    bool InGameEventTrackEnabled = false;
    float InGameEventTrackSendPeriod = 1;  // s
    float PerformanceTrackingPeriod = 15;  // s

    DESCRIBED(GameSettingsConfig)
};

struct RateUsConfig {
    int ShowLevel = 0;
    float MinimalTimeBetweenShows = 0;

    DESCRIBED(RateUsConfig)
};

struct EncounterMissionConfig {
    float EncounterAcceptanceDistance = 0;                 // m
    float MinEncounterAppearanceDistance = 0;              // m
    float MaxEncounterAppearanceDistance = 0;              // m
    float EncounterSkipDistance = 0;                       // m
    float EncounterFailDistance = 0;                       // m
    float DelayBeforeSpawnNewEncounterAfterComplete = 15;  // s

    DESCRIBED(EncounterMissionConfig)
};

struct SquadConfig {
    int MembersAmountLimit = 0;
    float AttackPowerIncomeScale = 0;  // 0 to 1
    std::string ChangeEffect;          // played when another hero takes over
    std::vector<std::string> AvailableToInterruptFamilies;

    DESCRIBED(SquadConfig)
};

struct WeaponAgainstVehicleConfig {
    float DamageMultiplier = 0;
    std::vector<std::string> IgnoreWeaponList;  // these do their plain damage

    DESCRIBED(WeaponAgainstVehicleConfig)
};

}  // namespace game
