#include "game/start/WorldResourcesInitializer.h"

#include "game/activities/challenges/ChallengesConfigurations.h"
#include "game/activities/missions/configurations/MissionChainsDatabase.h"
#include "game/activities/safehouse/SafeHouseConfig.h"
#include "game/common/Binding.h"
#include "game/common/configs/ConfigProviderService.h"
#include "game/common/pools/AsyncPool.h"
#include "game/common/pools/AsyncPoolFactory.h"
#include "game/common/pools/AsyncPoolStorage.h"
#include "game/common/pools/PoolableGameObject.h"
#include "game/performance/MeshRenderDisabler.h"
#include "game/world/props/ScenePropsStatistic.h"

namespace game {

BINDING(WorldResourcesInitializer) { builder.Bind<IWorldResourcesInitializer, WorldResourcesInitializer>(); }

class DestroyableProps;

WorldResourcesInitializer::WorldResourcesInitializer(ScenePropsStatistic* propsStatistic,
                                                     IMissionChainsDatabase* missionChainsDatabase,
                                                     IChallengeConfigurationSet* challengeConfigurationSet,
                                                     IAsyncPoolFactory* asyncPoolFactory,
                                                     IAsyncPoolStorage* asyncPoolStorage,
                                                     IConfigProviderService* configProviderService,
                                                     IRenderingCheatOptions* renderingCheatOptions)
    : _propsStatistic(propsStatistic),
      _missionChainsDatabase(missionChainsDatabase),
      _challengeConfigurationSet(challengeConfigurationSet),
      _asyncPoolFactory(asyncPoolFactory),
      _asyncPoolStorage(asyncPoolStorage),
      _configProviderService(configProviderService),
      _renderingCheatOptions(renderingCheatOptions) {}

template <class T> std::shared_ptr<IAsyncPool> WorldResourcesInitializer::CreatePool(const GameObjectAssetId& assetId,
                                                                                     bool injectDependency) {
    const std::string tag(assetId.Text());
    std::shared_ptr<IAsyncPool> pool = _asyncPoolFactory->CreatePool(tag, assetId, injectDependency);
    _asyncPoolStorage->Add<T>(pool, tag);
    return pool;
}

Task<> WorldResourcesInitializer::InitializeResourcesAsync() {
    if (_isInitialized) co_return;
    std::vector<Task<>> tasks;
    for (const PropsStats& props : _propsStatistic->propsStatisticSet) {
        std::shared_ptr<IAsyncPool> pool = props.isDestroyableProps
                                               ? CreatePool<DestroyableProps>(props.AssetId, true)
                                               : CreatePool<PoolableGameObject>(props.AssetId, false);
        tasks.push_back(pool->Prewarm(props.estimatedPrewarmAmount));
        if (const auto* own = dynamic_cast<AsyncPool*>(pool.get())) {
            own->Parent()->Object().Add<PropsMeshRenderDisabler>()->Construct(_renderingCheatOptions);
        }
    }
    for (const std::string& indicator : FindStandIndicators()) {
        tasks.push_back(CreatePool<PoolableGameObject>(GameObjectAssetId(indicator), false)
                            ->Prewarm(EstimatedPrewarmStandIndicatorAmount));
    }
    co_await WhenAll(std::move(tasks));
    _isInitialized = true;
}

std::set<std::string> WorldResourcesInitializer::FindStandIndicators() const {
    std::set<std::string> indicators;
    auto add = [&](const ILaunchMissionMethodConfig* method) {
        const auto* launch = dynamic_cast<const ReachPositionLaunchMissionMethodConfig*>(method);
        if (launch == nullptr) return;
        if (auto id = launch->LaunchPointIndicatorViewId.Value()) indicators.emplace(*id);
    };
    for (const MissionChainDatabaseEntry& chain : _missionChainsDatabase->GetAllChains()) {
        for (const MissionDatabaseEntry& mission : chain.missions) add(mission.LaunchMethod.get());
    }
    for (const MissionDatabaseEntry& challenge : _challengeConfigurationSet->GetAllChallenges()) {
        add(challenge.LaunchMethod.get());
    }
    if (const auto* safeHouse = _configProviderService->Get<SafeHouseConfig>()) {
        for (const TeleportTriggerConfig& teleport : safeHouse->TeleportConfigs) add(&teleport.LaunchConfig);
        for (const NpcTriggerConfig& trigger : safeHouse->NpcTriggerConfigs) add(&trigger.LaunchConfig);
    }
    return indicators;
}

}  // namespace game
