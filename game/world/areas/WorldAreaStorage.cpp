/*
 * Keeps one list of areas for the whole process and answers questions by going through it. Areas
 * enter and leave through static calls, so they need no instance of the storage.
 */
#include "game/world/areas/WorldAreaStorage.h"

#include <algorithm>
#include <vector>

#include "game/common/Binding.h"
#include "game/common/Ids.h"

namespace game {

BINDING(WorldAreaStorage) { builder.BindInterfacesTo<WorldAreaStorage>(); }

namespace {

// Created on first use, so an area can register however early it comes.
std::vector<IWorldArea*>& Areas() {
    static std::vector<IWorldArea*> s_areas;
    return s_areas;
}

}  // namespace

void WorldAreaStorage::Add(IWorldArea* area) { Areas().push_back(area); }
void WorldAreaStorage::Remove(IWorldArea* area) { std::erase(Areas(), area); }

IWorldArea* WorldAreaStorage::TryGetArea(Vector3 position) const {
    // Where areas overlap, the one registered first wins.
    auto found = std::find_if(Areas().begin(), Areas().end(), [&](auto* area) { return area->Contains(position); });
    return found == Areas().end() ? nullptr : *found;
}
bool WorldAreaStorage::IsInsideArea(Vector3 position, const WorldAreaId& areaId) const {
    // Looks at every area with this id, so several boxes can form one area, and overlaps do not
    // matter.
    return std::any_of(Areas().begin(), Areas().end(),
                       [&](auto* area) { return area->Id() == areaId && area->Contains(position); });
}

}  // namespace game
