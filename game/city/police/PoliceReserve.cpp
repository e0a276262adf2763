#include <algorithm>
#include <tuple>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/container/Implements.h"
#include "game/city/police/PoliceEntities.h"
#include "game/city/police/PoliceSpawners.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/common/Binding.h"
#include "game/common/INeedInitialize.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/NpcController.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {
namespace {

class PoliceReserve final : public Implements<IPoliceReserve, INeedInitialize> {
public:
    PoliceReserve(IDynamicObjectsService* dynamicObjects, IPoliceWaveStorage* waveStorage,
                  IPoliceEntityRegistry* entityRegistry, IPlayerProvider* playerProvider)
        : _dynamicObjects(dynamicObjects),
          _waveStorage(waveStorage),
          _entityRegistry(entityRegistry),
          _playerProvider(playerProvider) {}
    void Initialize() override {
        _npcGroup =
            dynamic_cast<NpcDynamicObjectGroup*>(_dynamicObjects->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
    }

    void CallIn() override {
        constexpr float Reach = 50;  // m
        const IUnit* player = _playerProvider->Player();
        if (player == nullptr || _npcGroup == nullptr) return;
        std::vector<std::tuple<float, IDynamicObject*, IUnit*>> near;
        for (const auto& [handle, unit] : _npcGroup->Npc()) {
            if (handle->State() == DynamicObjectState::Disabled || !unit || !IsReady(*unit)) continue;
            const float distance = Distance(unit->Body()->Position(), player->Body()->Position());
            if (distance < Reach) near.emplace_back(distance, handle, unit.Get());
        }
        std::ranges::sort(near, {}, [](const auto& each) { return std::get<float>(each); });
        for (const auto& [distance, handle, officer] : near) {
            const auto& missing = _waveStorage->DiffComposition().Units().Items();
            if (missing.empty()) return;
            _npcGroup->ForceExclude(handle);
            _entityRegistry->Register(officer, PoliceCategoryId(missing.front().first));
        }
    }

private:
    static bool IsReady(const IUnit& unit) {
        return unit.NpcController()->Role() == NpcRole::Police && unit.IsActive() && !unit.State()->IsDead() &&
               !unit.State()->InVehicle();
    }

    IDynamicObjectsService* _dynamicObjects;
    IPoliceWaveStorage* _waveStorage;
    IPoliceEntityRegistry* _entityRegistry;
    IPlayerProvider* _playerProvider;
    NpcDynamicObjectGroup* _npcGroup = nullptr;
};

}  // namespace

BINDING(PoliceReserve) { builder.BindInterfacesTo<PoliceReserve>(); }

}  // namespace game
