/*
 * Holds one square of the grid: its place, its activation state, the spawn segments added per
 * object group and the dynamic objects registered in it. Segments are kept by group and handed out
 * as a view, while the objects sit in one list beside a number per group. SceneGridInitializer
 * fills in the segments, and SceneGridService then drives the state and the perimeter flag as the
 * observer moves.
 */
#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "game/common/Ids.h"
#include "game/common/grid/ISceneGridService.h"

namespace game {

/// A square of the city, with the places where things may appear and the things in it now.
class GridCell final : public IGridCell {
public:
    GridCell(std::string id, Vector3 corner, float size);
    // Runs while the members still exist. Destroying a vector of raw pointers does nothing for the
    // objects behind them, so the release has to happen here.
    ~GridCell() override { Leave(); }

    const std::string& Id() const { return _id; }  // "3_7": column and row
    GridCellState State() const override { return _state; }
    void SetState(GridCellState state) override;
    Vector3 CenterPosition() const override { return _centerPosition; }
    float Size() const override { return _rect.Size.x; }
    engine::Rect Rect() const override { return _rect; }
    Vector2 Position() const override { return _rect.Centre(); }
    bool InPerimeter() const override { return _isInPerimeter; }
    void SetInPerimeter(bool inPerimeter) override { _isInPerimeter = inPerimeter; }
    bool IsLocked() const override;
    void Reset() override;
    void AddSpawnSegment(const DynamicObjectGroupId& groupId, std::shared_ptr<ISpawnAreaSegment> segment) override;
    // The span doesn't own what it shows, so don't keep it across a change to the cell's segments.
    std::span<const std::shared_ptr<ISpawnAreaSegment>> TryGetSpawnSegment(
        const DynamicObjectGroupId& groupId) const override;
    int GetDynamicObjectsAmount(const DynamicObjectGroupId& groupId) const override;
    void AddDynamicObject(const DynamicObjectGroupId& groupId, IDynamicObject* dynamicObject) override;
    void RemoveDynamicObject(const DynamicObjectGroupId& groupId, IDynamicObject* dynamicObject) override;
    bool HasSpawnSegments(const DynamicObjectGroupId& groupId) const override;
    void LockCell(float cooldown) override;
    // Reaching the limit is enough: with a limit of 3, three objects give true and two give false.
    bool IsReachObjectsLimit(const DynamicObjectGroupId& groupId, int maxObjectsOnCell) const override {
        return GetDynamicObjectsAmount(groupId) >= maxObjectsOnCell;
    }

private:
    using Segments = std::vector<std::shared_ptr<ISpawnAreaSegment>>;
    const Segments* Find(const DynamicObjectGroupId& groupId) const;
    void Leave();  // releases everything in it

    std::string _id;
    Vector3 _centerPosition{0};
    engine::Rect _rect;
    std::vector<std::pair<DynamicObjectGroupId, Segments>> _spawnSegments;
    GridCellState _state = GridCellState::Disabled;
    std::vector<IDynamicObject*> _dynamicObjects;
    std::vector<std::pair<DynamicObjectGroupId, int>> _groupsOccupancy;
    float _unlockTime = -1;  // s of game time
    bool _isInPerimeter = false;
};

}  // namespace game
