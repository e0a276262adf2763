#include "engine/container/Implements.h"
#include "game/city/population/IDynamicObjectsCheatService.h"
#include "game/city/population/IDynamicObjectsService.h"
#include "game/common/Binding.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/metagame/configuration/data/DynamicObjectsConfig.h"
#include "game/world/grid/SceneGridConfig.h"

namespace game {
namespace {

/// Lets developers change the number of people and cars around the player. A group missing at this quality level reads
/// as 0, and can't be set.
class DynamicObjectsCheatService final : public Implements<IDynamicObjectsCheatService> {
    using Config = DynamicObjectGroupConfig;

public:
    DynamicObjectsCheatService(IDynamicObjectsService* dynamicObjectsService,
                               ISceneGridConfiguration* sceneGridConfiguration)
        : _dynamicObjectsService(dynamicObjectsService), _sceneGridConfiguration(sceneGridConfiguration) {}

    bool DisableGridService() const override { return _sceneGridConfiguration->DisableTick(); }
    void SetDisableGridService(bool disable) override { _sceneGridConfiguration->SetDisableTick(disable); }
    bool DisableNpcUpdate() const override { return Get(s_npc, &Config::DisableTick); }
    void SetDisableNpcUpdate(bool disable) override { Set(s_npc, &Config::DisableTick, disable); }
    bool DisableCarUpdate() const override { return Get(s_cars, &Config::DisableTick); }
    void SetDisableCarUpdate(bool disable) override { Set(s_cars, &Config::DisableTick, disable); }
    bool DisableNpcShuffle() const override { return Get(s_npc, &Config::DisableShuffle); }
    void SetDisableNpcShuffle(bool disable) override { Set(s_npc, &Config::DisableShuffle, disable); }
    bool DisableCarShuffle() const override { return Get(s_cars, &Config::DisableShuffle); }
    void SetDisableCarShuffle(bool disable) override { Set(s_cars, &Config::DisableShuffle, disable); }
    int NPCMaxAmount() const override { return Get(s_npc, &Config::MaxObjectsAmount); }
    void SetNPCMaxAmount(int amount) override { Set(s_npc, &Config::MaxObjectsAmount, amount); }
    int NPCTargetAmount() const override { return Get(s_npc, &Config::PreferredObjectsAmount); }
    void SetNPCTargetAmount(int amount) override { Set(s_npc, &Config::PreferredObjectsAmount, amount); }
    int CarsMaxAmount() const override { return Get(s_cars, &Config::MaxObjectsAmount); }
    void SetCarsMaxAmount(int amount) override { Set(s_cars, &Config::MaxObjectsAmount, amount); }
    int CarsTargetAmount() const override { return Get(s_cars, &Config::PreferredObjectsAmount); }
    void SetCarsTargetAmount(int amount) override { Set(s_cars, &Config::PreferredObjectsAmount, amount); }

private:
    static constexpr const DynamicObjectGroupId& s_npc = SceneGridUtility::NpcDynamicObjectGroup;
    static constexpr const DynamicObjectGroupId& s_cars = SceneGridUtility::CarDynamicObjectGroup;

    template <class T> T Get(const DynamicObjectGroupId& group, T Config::*value) const {
        const Config* config = _dynamicObjectsService->GetGroupConfig(group);
        return config == nullptr ? T{} : config->*value;
    }
    template <class T> void Set(const DynamicObjectGroupId& group, T Config::*to, T value) {
        if (Config* config = _dynamicObjectsService->GetGroupConfig(group)) config->*to = value;
    }

    IDynamicObjectsService* _dynamicObjectsService;
    ISceneGridConfiguration* _sceneGridConfiguration;
};

}  // namespace

BINDING(DynamicObjectsCheatService) { builder.BindInterfacesTo<DynamicObjectsCheatService>(); }

}  // namespace game
