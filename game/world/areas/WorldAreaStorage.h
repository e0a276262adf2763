#pragma once
#include "engine/container/Implements.h"
#include "game/world/areas/IWorldArea.h"

namespace game {

/// The areas of all loaded scenes, which register themselves.
class WorldAreaStorage final : public Implements<IWorldAreaStorage> {
public:
    static void Add(IWorldArea* area);
    static void Remove(IWorldArea* area);
    IWorldArea* TryGetArea(Vector3 position) const override;
    bool IsInsideArea(Vector3 position, const WorldAreaId& areaId) const override;
};

}  // namespace game
