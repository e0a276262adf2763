#pragma once
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/common/INeedInitialize.h"
#include "game/common/grid/ISceneGridService.h"

namespace game {

class CarDynamicObjectGroup;
class ICityCrowdSpawner;
class IDynamicObjectsService;
class IPlayerProvider;
class IViewInfoProvider;
class NpcDynamicObjectGroup;
class SignalBus;

/// Fills the streets all around the hero after a start, a journey or a death, while the screen is still covered. Later,
/// people only appear at the edge of the area, a minute's walk out of sight, and cars where nobody is looking.
class FirstCrowd final : public Implements<INeedInitialize, ITickable> {
public:
    FirstCrowd(IGridCellProvider* gridCellProvider, IDynamicObjectsService* dynamicObjectsService,
               ICityCrowdSpawner* spawner, IPlayerProvider* playerProvider, SignalBus* signalBus,
               IViewInfoProvider* viewInfoProvider)
        : _gridCellProvider(gridCellProvider),
          _dynamicObjectsService(dynamicObjectsService),
          _spawner(spawner),
          _playerProvider(playerProvider),
          _signalBus(signalBus),
          _viewInfoProvider(viewInfoProvider) {}
    void Initialize() override;
    void Tick() override;

private:
    void OnCellGroupStateChanged(GridCellGroupState state, const std::vector<IGridCell*>& cells);
    void OnPlayerSpawned();
    void ChooseCells(const std::vector<IGridCell*>& cells);
    void ChooseRoads(const std::vector<IGridCell*>& cells);
    void TryFill(IGridCell& cell);
    bool IsCovered() const;

    IGridCellProvider* _gridCellProvider;
    IDynamicObjectsService* _dynamicObjectsService;
    ICityCrowdSpawner* _spawner;
    IPlayerProvider* _playerProvider;
    SignalBus* _signalBus;
    IViewInfoProvider* _viewInfoProvider;
    NpcDynamicObjectGroup* _group = nullptr;
    CarDynamicObjectGroup* _cars = nullptr;
    Subscriptions _subscriptions;
    std::vector<IGridCell*> _newCells;     // since his last step
    std::vector<IGridCell*> _activeCells;  // all around him
    std::vector<IGridCell*> _emptyCells;   // still waiting for a person
    std::vector<IGridCell*> _emptyRoads;   // still waiting for a car
};

}  // namespace game
