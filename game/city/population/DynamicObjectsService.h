#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/city/population/IDynamicObjectsService.h"
#include "game/common/INeedInitialize.h"

namespace game {

class IPerformanceService;
struct PerformanceSettingsData;

/// The people and cars around the player, in groups, as the quality level requires.
class DynamicObjectsService final : public Implements<IDynamicObjectsService, INeedInitialize, IDisposable> {
public:
    DynamicObjectsService(IGridCellProvider* gridCellProvider, IPerformanceService* performanceService,
                          IDynamicObjectsGroupFactory* groupFactory);
    ~DynamicObjectsService();

    void Initialize() override;
    void Dispose() override;
    void Clear() override;
    IDynamicObjectsGroup* GetGroup(const DynamicObjectGroupId& groupId) const override;
    DynamicObjectGroupConfig* GetGroupConfig(const DynamicObjectGroupId& groupId) override;

private:
    void PrepareGroups();
    Task<> TickAsync();
    void OnCellGroupStateChanged(GridCellGroupState state, const std::vector<IGridCell*>& cells);
    void UpdateDynamicObjectSettings(const PerformanceSettingsData& settings);

    IGridCellProvider& _gridCellProvider;
    IPerformanceService& _performanceService;
    IDynamicObjectsGroupFactory& _groupFactory;
    std::vector<DynamicObjectGroupConfig> _groupsConfigs;  // its own copies, used by the groups
    std::vector<std::shared_ptr<IDynamicObjectsGroup>> _groups;
    bool _isTicking = false;
    Subscriptions _subscriptions;
};

}  // namespace game
