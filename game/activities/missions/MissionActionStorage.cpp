#include "game/activities/missions/MissionActionStorage.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"

namespace game {

void MissionActionStorage::Add(const MissionActionId& id, std::shared_ptr<IMissionAction> action) {
    _actionSet[id.Text()] = std::move(action);
}

std::shared_ptr<IMissionAction> MissionActionStorage::Get(const MissionActionId& id) const {
    const std::string text(id.Text());
    if (const auto* action = _actionSet.Find(text)) return *action;
    throw Error(Format("Mission action with id {0} not found!", text));
}

}  // namespace game
