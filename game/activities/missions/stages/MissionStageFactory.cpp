#include "engine/base/Errors.h"
#include "engine/base/TypeName.h"
#include "engine/container/Implements.h"
#include "game/activities/missions/stages/AbstractMissionStage.h"
#include "game/activities/missions/stages/IMissionStageFactory.h"
#include "game/activities/objectives/IMissionObjective.h"
#include "game/common/Binding.h"

namespace game {
namespace {

/// Services needed only by some kinds of stages come straight from the container.
class MissionStageFactory final : public Implements<IMissionStageFactory> {
public:
    MissionStageFactory(IObjectResolver* services, IPlayerRespawnPositionStorage* playerRespawnPositionStorage,
                        IFailMissionStageListenerFactory* failStageListenerFactory, IPlayerProvider* playerProvider,
                        IAssetDatabase* assetDatabase, IGameObjectFactory* gameObjectFactory,
                        IMissionObjectivePresenterProvider* objectivePresenterProvider,
                        IPointsOfInterestStorage* pointsOfInterestStorage, IInputService* inputService,
                        IFadePopupService* fadePopupService, ICountdownPopupService* countdownPopupService,
                        IWindowProvider* windowProvider, IUINavigator* uiNavigator, ICutsceneManager* cutsceneManager,
                        ISceneLoader* sceneLoader, IStoryScenes* storyScenes,
                        IPlayerRepositioningService* playerRepositioningService)
        : _services(services),
          _playerRespawnPositionStorage(playerRespawnPositionStorage),
          _failStageListenerFactory(failStageListenerFactory),
          _playerProvider(playerProvider),
          _assetDatabase(assetDatabase),
          _gameObjectFactory(gameObjectFactory),
          _objectivePresenterProvider(objectivePresenterProvider),
          _pointsOfInterestStorage(pointsOfInterestStorage),
          _inputService(inputService),
          _fadePopupService(fadePopupService),
          _countdownPopupService(countdownPopupService),
          _windowProvider(windowProvider),
          _uiNavigator(uiNavigator),
          _cutsceneManager(cutsceneManager),
          _sceneLoader(sceneLoader),
          _storyScenes(storyScenes),
          _playerRepositioningService(playerRepositioningService) {}

    Task<std::shared_ptr<IMissionStage>> CreateAsync(GameplayActivityType activityType,
                                                     const AbstractMissionStageConfig* config,
                                                     IMissionEntityProvider* entityProvider,
                                                     IMissionPointProvider* pointsProvider,
                                                     CancellationToken /*cancellationToken*/) override {
        if (config == nullptr) throw ArgumentNullError("A mission has an empty stage", "config");
        const BaseMissionStageServicesContainer services(
            pointsProvider, _playerRespawnPositionStorage, _failStageListenerFactory, entityProvider, _assetDatabase,
            _gameObjectFactory, &_objectivePresenterProvider->Get(activityType), _pointsOfInterestStorage,
            _playerProvider, _windowProvider, _countdownPopupService, _fadePopupService, _inputService,
            _cutsceneManager, _uiNavigator, _sceneLoader, _storyScenes, _playerRepositioningService);
        std::shared_ptr<IMissionStage> stage = MissionStages::Make(*_services, *config, services);
        if (stage == nullptr) {
            throw NotImplementedError("Stage " + ShortNameOf(typeid(*config)) + " not implemented if Stage Factory!");
        }
        co_return stage;
    }
    Task<> DestroyAsync(std::shared_ptr<IMissionStage> stage, MissionClearReason clearReason,
                        CancellationToken cancellationToken) override {
        co_await stage->DestroyAsync(clearReason, cancellationToken);
    }

private:
    IObjectResolver* _services;
    IPlayerRespawnPositionStorage* _playerRespawnPositionStorage;
    IFailMissionStageListenerFactory* _failStageListenerFactory;
    IPlayerProvider* _playerProvider;
    IAssetDatabase* _assetDatabase;
    IGameObjectFactory* _gameObjectFactory;
    IMissionObjectivePresenterProvider* _objectivePresenterProvider;
    IPointsOfInterestStorage* _pointsOfInterestStorage;
    IInputService* _inputService;
    IFadePopupService* _fadePopupService;
    ICountdownPopupService* _countdownPopupService;
    IWindowProvider* _windowProvider;
    IUINavigator* _uiNavigator;
    ICutsceneManager* _cutsceneManager;
    ISceneLoader* _sceneLoader;
    IStoryScenes* _storyScenes;
    IPlayerRepositioningService* _playerRepositioningService;
};

}  // namespace

BINDING(MissionStageFactory) { builder.Bind<IMissionStageFactory, MissionStageFactory>(); }

}  // namespace game
