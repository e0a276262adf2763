/*
 * Describes the records that stages share and counts the NPCs of a wave.
 */
#include "game/activities/missions/configurations/StageRecords.h"

#include "game/vehicles/CarConfiguration.h"

namespace game {

DESCRIBE(MissionObjectConfig, PointId, AssetId, IsStop, Effect)
DESCRIBE(MissionPointIdWithGameObjectAssetId, missionPointId, gameObjectAssetId)
DESCRIBE(StageWaveCarConfig, CarConfiguration, SpawnPoint, FinishPoint, NpcPassengerSet)
DESCRIBE(StageWaveConfig, NpcAmount, NpcSpawnPoints, NpcConfigSet, LeaveCarDelay, CarSet, AiConfig)
DESCRIBE(StageWaveSetConfig, Waves)

int StageWaveConfig::TotalNpcAmount() const {
    // NpcAmount covers only those on foot, so passengers are added car by car: 5 on foot and cars
    // with 3 and 2 passengers make 10.
    int amount = NpcAmount;
    for (const StageWaveCarConfig& car : CarSet) amount += static_cast<int>(car.NpcPassengerSet.size());
    return amount;
}

}  // namespace game
