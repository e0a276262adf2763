/*
 * Holds small, independent groups of settings as plain data. The initial values apply wherever
 * nothing else has been set, and no range is checked here.
 */
#pragma once
#include <vector>

#include "engine/base/Type.h"
#include "engine/base/Vector.h"
#include "game/metagame/core/Stat.h"

namespace game {
using namespace engine;

/// Ends a program that hangs.
struct ANRWatchDogConfig {
    bool IsEnabled = false;
    // In MB, so 3072 is 3 GB. `DisableKillAppForDeviceRAMInMb` is a separate limit with the same
    // default; changing one leaves the other as it is.
    int DisableForDeviceRAMInMb = 3072;
    // 3000 ms are 3 s.
    int ANRTimeoutMs = 3000;
    bool KillAppOnTrigger = false;
    int DisableKillAppForDeviceRAMInMb = 3072;

    DESCRIBED(ANRWatchDogConfig)
};
struct TrafficConfig {
    Vector2 UnitsCount{0};
    Vector2 CarsCount{0};

    DESCRIBED(TrafficConfig)
};
struct HeroSenseConfig {
    bool IsVibrationEnabled = false;
    int HapticPresetType = 1;

    DESCRIBED(HeroSenseConfig)
};
struct LootBoxesConfig {
    int FreeLootBoxesCount = 1;
    bool IsGraffitiAdRewardDisabled = false;

    DESCRIBED(LootBoxesConfig)
};
struct EnemyLevelStatsConfig {
    int CampaignLevel = 0;
    std::vector<Stat> Stats;

    DESCRIBED(EnemyLevelStatsConfig)
};

}  // namespace game
