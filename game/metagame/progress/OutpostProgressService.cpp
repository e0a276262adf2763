/*
 * Keeps a list of the outposts the player has found and carries changes over to the saved game.
 * The list is built from the save on first use, and lookups, exploring and reward collection go
 * through it. List and save share the same state records, so a status set through an Outpost is
 * already in the saved data and just needs a Save. Adding or removing an outpost must touch both.
 */
#include "game/metagame/progress/OutpostProgressService.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/common/Binding.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/progress/IOutpostConfigurationSet.h"
#include "game/metagame/progress/Outpost.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/metagame/shop/IContentService.h"

namespace game {

BINDING(OutpostProgressService) { builder.BindInterfacesTo<OutpostProgressService>(); }

// An empty optional means the save was not read yet. An empty vector inside it means that it was
// read, and it is not read again.
std::vector<std::shared_ptr<Outpost>>& OutpostProgressService::Explored() {
    if (!_exploredOutposts) {
        std::vector<std::shared_ptr<Outpost>> explored;
        for (const auto& [id, state] : _gameStateStorage.Get()->OutpostProgress.OutpostSet.Items()) {
            if (!_outpostConfigurationSet.IsExist(id)) continue;  // from another version: stays in the save
            explored.push_back(std::make_shared<Outpost>(id, _outpostConfigurationSet.Get(id), state));
        }
        _exploredOutposts = std::move(explored);
    }
    return *_exploredOutposts;
}

// Linear search; gives null for an outpost that is not explored or has no configuration.
std::shared_ptr<Outpost> OutpostProgressService::Get(OutpostId id) {
    const auto& explored = Explored();
    auto found =
        std::find_if(explored.begin(), explored.end(), [&](const auto& outpost) { return outpost->ID() == id; });
    return found == explored.end() ? nullptr : *found;
}

bool OutpostProgressService::TryExplore(OutpostId id, OutpostStatus beginStatus) {
    // Get also builds the list before the save gains the new record. Were the record stored first,
    // the first build would already contain it and the push below would add it twice.
    if (Get(id) != nullptr || !_outpostConfigurationSet.IsExist(id)) return false;
    auto state = std::make_shared<OutpostState>();
    state->EarnTimer = std::make_shared<PausableTimerState>();
    state->Status = beginStatus;
    Explored().push_back(std::make_shared<Outpost>(id, _outpostConfigurationSet.Get(id), state));
    _gameStateStorage.Get()->OutpostProgress.OutpostSet[id] = state;
    _gameStateStorage.Save();
    return true;
}

void OutpostProgressService::SetStatus(OutpostId id, OutpostStatus status) {
    std::shared_ptr<Outpost> outpost = Get(id);
    if (outpost == nullptr) return;
    outpost->SetStatus(status);
    _gameStateStorage.Save();
}

int OutpostProgressService::GetCompletedOutpostAmount() {
    return _gameStateStorage.Get()->OutpostProgress.CompleteAmount;
}
// This counter stands apart from the records: neither SetStatus nor ForgetAll changes it.
void OutpostProgressService::CompleteMission() {
    ++_gameStateStorage.Get()->OutpostProgress.CompleteAmount;
    _gameStateStorage.Save();
}

// An unexplored outpost is an error here, not a false result. Whatever the caller had in reward is
// replaced.
bool OutpostProgressService::TryCollectReward(OutpostId id, std::vector<std::shared_ptr<IContent>>& reward) {
    std::shared_ptr<Outpost> outpost = Get(id);
    if (outpost == nullptr) {
        throw InvalidOperationError(Format("The outpost {0} is not explored", id.Text()));
    }
    reward.assign(outpost->GetReward().begin(), outpost->GetReward().end());
    Game game(_gameStateStorage.Get());
    _contentService.ApplyContent(game, reward, {ResourceFlowEvent::CompleteOutpost, ""});
    _gameStateStorage.Save();
    return true;
}

// Outposts already found keep their status, since TryExplore turns them down.
void OutpostProgressService::ExploreAll() {
    for (OutpostId id : _outpostConfigurationSet.Outposts()) TryExplore(id, OutpostStatus::Free);
}
void OutpostProgressService::ForgetAll() {
    // The optional stays filled with an empty vector, so later calls start from no outposts
    // without reading the save again.
    Explored().clear();
    _gameStateStorage.Get()->OutpostProgress.OutpostSet.Clear();
    _gameStateStorage.Save();
}

}  // namespace game
