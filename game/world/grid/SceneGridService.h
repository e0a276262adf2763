/*
 * Follows one observer across a grid, activates the cells near it and finds cells by position and
 * group. SetGrid, SetObserver and SetActive may come in any order, as Tick does nothing until all
 * are in place and the observer is active. The searches need only the grid. Cells belong to the
 * grid and are held here as raw pointers, so RemoveGrid must come before the grid's destruction.
 */
#pragma once
#include <optional>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/common/grid/ISceneGridService.h"

namespace game {

class IPerformanceService;
class IPlayerProvider;
class ISceneGridConfiguration;
struct PerformanceSettingsData;

// Presents the player as an observer; it has a position only while a player exists.
class PlayerSceneGridObserver final : public ISceneGridObserver {
public:
    explicit PlayerSceneGridObserver(IPlayerProvider* playerProvider) : _playerProvider(playerProvider) {}
    bool IsActive() const override;
    Vector3 Position() const override;

private:
    IPlayerProvider* _playerProvider;
};

/// Keeps the cells in a circle around the player active, and announces changes whenever he enters another cell.
class SceneGridService final : public Implements<ISceneGridService, IGridCellProvider, ITickable> {
public:
    SceneGridService(IPerformanceService* performanceService, ISceneGridConfiguration* gridConfiguration);

    void SetActive(bool isActive) override { _isActive = isActive; }
    void SetGrid(ISceneGrid* grid) override;
    void RemoveGrid() override;
    void SetObserver(ISceneGridObserver* observer) override;
    void Tick() override;

    Event<GridCellGroupState, const std::vector<IGridCell*>&>& OnCellGroupStateChanged() override {
        return _onCellGroupStateChanged;
    }
    IGridCell* TryGetCell(Vector3 position) const override;
    void UpdateGroupAround(Vector3 position, const DynamicObjectGroupId& groupId,
                           std::vector<IGridCell*>& results) const override;
    IGridCell* TryGetFarAwayCell(Vector3 position, Vector3 awayDirection, float maxDistance,
                                 const DynamicObjectGroupId& groupId) const override;
    IGridCell* TryGetClosestCell(Vector3 position, const DynamicObjectGroupId& groupId) const override;

private:
    std::optional<std::array<int, 2>> Find(Vector3 position) const;
    void SetActivateDistance(float distance, float cellSize);
    void UpdateActivateCellDistance(const PerformanceSettingsData& settings);
    void UpdateActiveCells(int x, int z);
    void TryDisableCell(IGridCell& cell);
    void DisableAllCells();
    void NotifyCellGroupSetState();

    IPerformanceService& _performanceService;
    ISceneGridConfiguration& _gridConfiguration;
    Subscription _settingsUpdates;
    // _activeCells carries over from one update to the next and is what the new disc is compared
    // with. The other three are refilled by each update.
    std::vector<IGridCell*> _activeCells, _perimeterCells, _lastActivatedCells, _newActivatedCells;
    bool _isActive = false;
    ISceneGridObserver* _observer = nullptr;
    ISceneGrid* _grid = nullptr;
    // Null makes the next Tick look the cell up again and update, even if the observer hasn't
    // moved.
    IGridCell* _currentObserverCell = nullptr;
    // The last two are compared with squared distances in cells, which avoids square roots.
    int _activeAreaRadius = 0, _sqrRadius = 0, _sqrRadiusToPerimeter = 0;  // cells
    Event<GridCellGroupState, const std::vector<IGridCell*>&> _onCellGroupStateChanged;
};

}  // namespace game
