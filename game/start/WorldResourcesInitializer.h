#pragma once
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/container/Implements.h"
#include "game/world/streaming/IWorldResourcesInitializer.h"

namespace game {

class IAsyncPool;
class IAsyncPoolFactory;
class IAsyncPoolStorage;
class IChallengeConfigurationSet;
class IConfigProviderService;
class ILaunchMissionMethodConfig;
class IMissionChainsDatabase;
class IRenderingCheatOptions;
struct GameObjectAssetId;
struct ScenePropsStatistic;

/// Creates the pools for the city's props and stand markers before the city is loaded.
class WorldResourcesInitializer final : public Implements<IWorldResourcesInitializer> {
public:
    static constexpr int EstimatedPrewarmStandIndicatorAmount = 2;

    WorldResourcesInitializer(ScenePropsStatistic* propsStatistic, IMissionChainsDatabase* missionChainsDatabase,
                              IChallengeConfigurationSet* challengeConfigurationSet,
                              IAsyncPoolFactory* asyncPoolFactory, IAsyncPoolStorage* asyncPoolStorage,
                              IConfigProviderService* configProviderService,
                              IRenderingCheatOptions* renderingCheatOptions);
    Task<> InitializeResourcesAsync() override;

private:
    template <class T> std::shared_ptr<IAsyncPool> CreatePool(const GameObjectAssetId& assetId, bool injectDependency);
    std::set<std::string> FindStandIndicators() const;

    ScenePropsStatistic* _propsStatistic;
    IMissionChainsDatabase* _missionChainsDatabase;
    IChallengeConfigurationSet* _challengeConfigurationSet;
    IAsyncPoolFactory* _asyncPoolFactory;
    IAsyncPoolStorage* _asyncPoolStorage;
    IConfigProviderService* _configProviderService;
    IRenderingCheatOptions* _renderingCheatOptions;
    bool _isInitialized = false;
};

}  // namespace game
