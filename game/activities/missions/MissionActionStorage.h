#pragma once
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/activities/missions/MissionIds.h"
#include "game/activities/missions/actions/IMissionAction.h"

namespace game {

/// A mission's actions by their ids.
class MissionActionStorage {
public:
    void Add(const MissionActionId& id, std::shared_ptr<IMissionAction> action);
    std::shared_ptr<IMissionAction> Get(const MissionActionId& id) const;  // throws if missing

private:
    OrderedMap<std::string, std::shared_ptr<IMissionAction>> _actionSet;
};

}  // namespace game
