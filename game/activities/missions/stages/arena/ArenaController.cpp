/*
 * Lists the arena component's fields for its type description and defines the cutscene getter
 * where SequentialCutscene is a complete type.
 */
#include "game/activities/missions/stages/arena/ArenaController.h"

#include "engine/scene/Transform.h"
#include "game/activities/cutscenes/SequentialCutscene.h"
#include "game/activities/missions/stages/wipeout/Checkpoint.h"

namespace game {

DESCRIBE(ArenaController, _playerSpawnPoints, _flexPositions, _npcSpawnPoints, _resourcesSpawnPoints, _floorCheckpoints,
         _cutscene)

ICutscene* ArenaController::Cutscene() const { return _cutscene.Get(); }

}  // namespace game
