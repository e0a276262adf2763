/*
 * Keeps a saved list of spawn times in step with the authored places. The first read rebuilds the
 * list in the order of the configs, reuses the saved states that still fit, and saves it; later
 * reads return it as it stands. RefreshSpawner moves the time of one place forward and saves
 * again.
 */
#include "game/world/loot/PersistentWorldLootSpawnService.h"

#include <algorithm>
#include <vector>

#include "engine/base/Math.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/common/time/ITimeService.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/state/GameState.h"
#include "game/world/loot/WorldLootSpawnConfiguration.h"

namespace game {

BINDING(PersistentWorldLootSpawnService) { builder.BindInterfacesTo<PersistentWorldLootSpawnService>(); }

namespace {

using States = std::vector<std::shared_ptr<WorldLootSpawnState>>;

States::const_iterator Find(const States& states, const MissionPointId& spawnPoint) {
    return std::find_if(states.begin(), states.end(), [&](auto& state) { return state->SpawnPoint == spawnPoint; });
}

}  // namespace

PersistentWorldLootSpawnService::PersistentWorldLootSpawnService(IGameStateStorage* gameStateStorage,
                                                                 IWorldLootSpawnConfiguration* spawnConfiguration,
                                                                 ITimeService* timeService)
    : _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _spawnConfiguration(AssertUtils::NotNull(spawnConfiguration, "spawnConfiguration")),
      _timeService(AssertUtils::NotNull(timeService, "timeService")) {}

std::span<const std::shared_ptr<WorldLootSpawnState>> PersistentWorldLootSpawnService::WorldLootSpawnStates() {
    if (!_isReconciled) Reconcile();
    _isReconciled = true;
    return _gameStateStorage.Get()->WorldLootSpawnSet.WorldLootSpawnStates;
}

void PersistentWorldLootSpawnService::Reconcile() {
    States& saved = _gameStateStorage.Get()->WorldLootSpawnSet.WorldLootSpawnStates;
    States states;
    for (const WorldLootSpawnConfig* config : _spawnConfiguration.SpawnConfigs()) {
        auto known = Find(saved, config->SpawnPointId);
        // A changed refresh time discards the old state, so a place retuned from 300 to 60 doesn't
        // sit out the longer wait.
        if (known != saved.end() && Approximately((*known)->RefreshTime, config->RefreshTime)) {
            states.push_back(*known);
            continue;
        }
        // The new state's spawn time is the current play time, so the loot is due at once.
        states.push_back(std::make_shared<WorldLootSpawnState>());
        *states.back() = {config->SpawnPointId, _timeService.GlobalPlaytime(), config->RefreshTime};
    }
    // Replaced only after the loop, which still searches the old list. States of places that are
    // no longer authored vanish here.
    saved = std::move(states);
    _gameStateStorage.Save();
}

// Loot taken at play time 1000 with a refresh time of 300 is due again at 1300.
void PersistentWorldLootSpawnService::RefreshSpawner(const WorldLootSpawnConfig& config) {
    const States& states = _gameStateStorage.Get()->WorldLootSpawnSet.WorldLootSpawnStates;
    auto state = Find(states, config.SpawnPointId);
    // Nothing is reconciled here, so a newly authored place has a state only once
    // WorldLootSpawnStates has run.
    if (state == states.end()) return;
    (*state)->GlobalSpawnTime = _timeService.GlobalPlaytime() + config.RefreshTime;
    _gameStateStorage.Save();
}

}  // namespace game
