#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/base/TypeName.h"
#include "game/activities/missions/launchMethods/LaunchMethodConfigs.h"
#include "game/activities/missions/launchMethods/ReachPositionLaunchMissionMethod.h"
#include "game/common/Binding.h"

namespace game {
namespace {

class InstantLaunchMissionMethod final : public Implements<ILaunchMissionMethod> {
public:
    Task<> WaitForAcceptAsync(CancellationToken) override { co_return; }
    Task<> DestroyAsync(CancellationToken) override { co_return; }
};

class LaunchMissionMethodFactory final : public Implements<ILaunchMissionMethodFactory> {
public:
    LaunchMissionMethodFactory(IPlayerProvider* playerProvider, IMapIconFactory* mapIconFactory,
                               IGameFeaturesConfiguration* gameFeaturesConfiguration,
                               ILaunchMissionCountdownService* launchMissionCountdownService,
                               IWorldProvider* worldProvider, IAsyncPoolStorage* asyncPoolStorage,
                               IHeroRules* heroRules, IGlobalActivitiesProvider* globalActivitiesProvider,
                               IInteractableButtonsService* buttons, IWindowProvider* windowProvider)
        : _services{playerProvider,
                    mapIconFactory,
                    gameFeaturesConfiguration,
                    launchMissionCountdownService,
                    worldProvider,
                    asyncPoolStorage,
                    heroRules,
                    globalActivitiesProvider,
                    buttons,
                    windowProvider} {}
    std::shared_ptr<ILaunchMissionMethod> Create(const ILaunchMissionMethodConfig& config,
                                                 IMissionPointProvider* pointProvider) override {
        if (dynamic_cast<const InstantLaunchMissionMethodConfig*>(&config)) {
            return MakeShared<InstantLaunchMissionMethod>();
        }
        if (const auto* reach = dynamic_cast<const ReachPositionLaunchMissionMethodConfig*>(&config)) {
            return MakeShared<ReachPositionLaunchMissionMethod>(*reach, pointProvider, _services);
        }
        throw NotImplementedError("LaunchMissionMethod with config type " + ShortNameOf(typeid(config)) +
                                  " not implemented");
    }

private:
    LaunchMissionServices _services;
};

}  // namespace

BINDING(LaunchMissionMethodFactory) { builder.Bind<ILaunchMissionMethodFactory, LaunchMissionMethodFactory>(); }

}  // namespace game
