#include "game/GameServices/Mission/Stages/Other/Arena/ArenaController.h"

#include "engine/scene/Transform.h"
#include "game/GameServices/Cutscenes/SequentialCutscene.h"
#include "game/GameServices/Mission/Stages/Other/Wipeout/Checkpoint.h"

namespace game {

DESCRIBE(ArenaController, _playerSpawnPoints, _flexPositions, _npcSpawnPoints, _resourcesSpawnPoints, _floorCheckpoints,
         _cutscene)

ICutscene* ArenaController::Cutscene() const { return _cutscene.Get(); }

}  // namespace game
