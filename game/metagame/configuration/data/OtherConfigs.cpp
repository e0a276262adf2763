/*
 * Describes the small configs of the header member by member; a member added there has to be
 * listed here too.
 */
#include "game/metagame/configuration/data/OtherConfigs.h"

namespace game {

DESCRIBE(ANRWatchDogConfig, IsEnabled, DisableForDeviceRAMInMb, ANRTimeoutMs, KillAppOnTrigger,
         DisableKillAppForDeviceRAMInMb)
DESCRIBE(TrafficConfig, UnitsCount, CarsCount)
DESCRIBE(HeroSenseConfig, IsVibrationEnabled, HapticPresetType)
DESCRIBE(LootBoxesConfig, FreeLootBoxesCount, IsGraffitiAdRewardDisabled)
DESCRIBE(EnemyLevelStatsConfig, CampaignLevel, Stats)

}  // namespace game
