#include "game/city/population/DynamicObjectsService.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/loop/Waits.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"
#include "game/metagame/core/PerformanceSettingsData.h"
#include "game/metagame/services/IPerformanceService.h"

namespace game {

BINDING(DynamicObjectsService) { builder.BindInterfacesTo<DynamicObjectsService>(); }

DynamicObjectsService::DynamicObjectsService(IGridCellProvider* gridCellProvider,
                                             IPerformanceService* performanceService,
                                             IDynamicObjectsGroupFactory* groupFactory)
    : _gridCellProvider(AssertUtils::NotNull(gridCellProvider, "gridCellProvider")),
      _performanceService(AssertUtils::NotNull(performanceService, "performanceService")),
      _groupFactory(AssertUtils::NotNull(groupFactory, "groupFactory")) {}
DynamicObjectsService::~DynamicObjectsService() = default;

void DynamicObjectsService::Initialize() {
    _subscriptions.Add(
        _performanceService.OnSettingsUpdated().Subscribe({this, &DynamicObjectsService::UpdateDynamicObjectSettings}));
    _subscriptions.Add(
        _gridCellProvider.OnCellGroupStateChanged().Subscribe({this, &DynamicObjectsService::OnCellGroupStateChanged}));
    PrepareGroups();
    _isTicking = true;
    TickAsync().Forget();
}
void DynamicObjectsService::Dispose() {
    _isTicking = false;
    _subscriptions.Clear();
}
void DynamicObjectsService::PrepareGroups() {
    _groupsConfigs = _performanceService.CurrentPerformanceSettings().DynamicObjectConfig->Groups;
    for (DynamicObjectGroupConfig& config : _groupsConfigs) _groups.push_back(_groupFactory.InstantiateGroup(config));
}

Task<> DynamicObjectsService::TickAsync() {
    while (_isTicking) {
        for (std::size_t i = 0; i < _groups.size(); ++i) {
            try {
                co_await _groups[i]->UpdatePositions(&_gridCellProvider);
            } catch (const OperationCancelledError&) {
                throw;
            } catch (...) {  // one couldn't be created: the street still fills with all others
                Log::Exception(std::current_exception(), "DynamicObjectsService");
            }
        }
        co_await NextUpdate{};
    }
}
void DynamicObjectsService::OnCellGroupStateChanged(GridCellGroupState state, const std::vector<IGridCell*>& cells) {
    for (const auto& group : _groups) group->OnCellGroupStateChanged(state, cells);
}
void DynamicObjectsService::UpdateDynamicObjectSettings(const PerformanceSettingsData& settings) {
    for (DynamicObjectGroupConfig& config : _groupsConfigs) {
        try {
            config.Update(settings.DynamicObjectConfig->Get(config.Id));
        } catch (const std::exception&) {  // the level lacks this group, which continues unchanged
            Log::Exception(std::current_exception(), "DynamicObjectsService");
        }
    }
}

void DynamicObjectsService::Clear() {
    for (const auto& group : _groups) group->Clear();
}
IDynamicObjectsGroup* DynamicObjectsService::GetGroup(const DynamicObjectGroupId& groupId) const {
    const auto group =
        std::find_if(_groups.begin(), _groups.end(), [&](const auto& each) { return each->Id() == groupId; });
    return group == _groups.end() ? nullptr : group->get();
}
DynamicObjectGroupConfig* DynamicObjectsService::GetGroupConfig(const DynamicObjectGroupId& groupId) {
    const auto config = std::find_if(_groupsConfigs.begin(), _groupsConfigs.end(),
                                     [&](const auto& each) { return each.Id == groupId; });
    return config == _groupsConfigs.end() ? nullptr : &*config;
}

}  // namespace game
