#pragma once
#include <memory>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/common/grid/ISceneGridService.h"
#include "game/common/grid/ISpawnAreaSegment.h"
#include "game/world/grid/SceneGrid.h"
#include "game/world/navigation/NavigationWaypoint.h"

namespace game {

/// One square with waypoints and all the links between them.
struct TestStreet final : IGridCellProvider {
    TestStreet(Vector2 corner, float size) : Grid(corner, 1, 1, size, size) {}

    void Add(Vector2 place) {
        SceneObject* object = SceneObject::Create("Waypoint");
        object->GetTransform().SetPosition({place.x, 0, place.y});
        Waypoints.push_back(object->Add<NavigationWaypoint>());
    }
    void Join(std::size_t a, std::size_t b) {
        Waypoints[a]->neighbours.emplace_back(Waypoints[b]);
        Waypoints[b]->neighbours.emplace_back(Waypoints[a]);
        auto link = std::make_shared<NavigationAreaSegment>();
        link->Waypoint1 = Waypoints[a];
        link->Waypoint2 = Waypoints[b];
        Grid.GetCell(0, 0)->AddSpawnSegment(SceneGridUtility::NavigationDynamicObjectGroup, link);
    }

    Event<GridCellGroupState, const std::vector<IGridCell*>&>& OnCellGroupStateChanged() override { return Changed; }
    IGridCell* TryGetCell(Vector3 position) const override {
        return Grid.GetCell(0, 0)->Rect().Contains({position.x, position.z}) ? Grid.GetCell(0, 0) : nullptr;
    }
    void UpdateGroupAround(Vector3, const DynamicObjectGroupId&, std::vector<IGridCell*>& results) const override {
        ++Lookups;
        results = {Grid.GetCell(0, 0)};
    }
    IGridCell* TryGetFarAwayCell(Vector3, Vector3, float, const DynamicObjectGroupId&) const override {
        return nullptr;
    }
    IGridCell* TryGetClosestCell(Vector3, const DynamicObjectGroupId&) const override { return nullptr; }

    std::vector<NavigationWaypoint*> Waypoints;
    SceneGrid Grid;
    Event<GridCellGroupState, const std::vector<IGridCell*>&> Changed;
    mutable int Lookups = 0;
};

}  // namespace game
