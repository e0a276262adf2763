#pragma once

namespace game {

class IAssetDatabase;
class ICountdownPopupService;
class ICutsceneManager;
class IFadePopupService;
class IFailMissionStageListenerFactory;
class IGameObjectFactory;
class IInputService;
class IMissionEntityProvider;
class IMissionObjectivePresenter;
class IMissionPointProvider;
class IPlayerProvider;
class IPlayerRepositioningService;
class IPlayerRespawnPositionStorage;
class IPointsOfInterestStorage;
class ISceneLoader;
class IStoryScenes;
struct IUINavigator;
struct IWindowProvider;

/// The services passed to every stage of a mission.
class BaseMissionStageServicesContainer {
public:
    BaseMissionStageServicesContainer(
        IMissionPointProvider* pointsProvider, IPlayerRespawnPositionStorage* playerRespawnPositionStorage,
        IFailMissionStageListenerFactory* failStageListenerFactory, IMissionEntityProvider* entityProvider,
        IAssetDatabase* assetDatabase, IGameObjectFactory* gameObjectFactory,
        IMissionObjectivePresenter* missionObjectivePresenter, IPointsOfInterestStorage* pointsOfInterestStorage,
        IPlayerProvider* playerProvider, IWindowProvider* windowProvider, ICountdownPopupService* countdownService,
        IFadePopupService* fadePopupService, IInputService* inputService, ICutsceneManager* cutsceneManager,
        IUINavigator* uiNavigator, ISceneLoader* sceneLoader, IStoryScenes* storyScenes,
        IPlayerRepositioningService* playerRepositioningService)
        : _pointsProvider(pointsProvider),
          _playerRespawnPositionStorage(playerRespawnPositionStorage),
          _failStageListenerFactory(failStageListenerFactory),
          _entityProvider(entityProvider),
          _assetDatabase(assetDatabase),
          _gameObjectFactory(gameObjectFactory),
          _missionObjectivePresenter(missionObjectivePresenter),
          _pointsOfInterestStorage(pointsOfInterestStorage),
          _playerProvider(playerProvider),
          _windowProvider(windowProvider),
          _countdownService(countdownService),
          _fadePopupService(fadePopupService),
          _inputService(inputService),
          _cutsceneManager(cutsceneManager),
          _uiNavigator(uiNavigator),
          _sceneLoader(sceneLoader),
          _storyScenes(storyScenes),
          _playerRepositioningService(playerRepositioningService) {}

    IMissionPointProvider* PointsProvider() const { return _pointsProvider; }  // specific to this mission
    IPlayerRespawnPositionStorage* PlayerRespawnPositionStorage() const { return _playerRespawnPositionStorage; }
    IFailMissionStageListenerFactory* FailStageListenerFactory() const { return _failStageListenerFactory; }
    IMissionEntityProvider* EntityProvider() const { return _entityProvider; }
    IAssetDatabase* AssetDatabase() const { return _assetDatabase; }
    IGameObjectFactory* GameObjectFactory() const { return _gameObjectFactory; }
    IMissionObjectivePresenter* MissionObjectivePresenter() const { return _missionObjectivePresenter; }
    IPointsOfInterestStorage* PointsOfInterestStorage() const { return _pointsOfInterestStorage; }
    IPlayerProvider* PlayerProvider() const { return _playerProvider; }
    IWindowProvider* WindowProvider() const { return _windowProvider; }
    ICountdownPopupService* CountdownService() const { return _countdownService; }
    IFadePopupService* FadePopupService() const { return _fadePopupService; }
    IInputService* InputService() const { return _inputService; }
    ICutsceneManager* CutsceneManager() const { return _cutsceneManager; }
    IUINavigator* UiNavigator() const { return _uiNavigator; }
    ISceneLoader* SceneLoader() const { return _sceneLoader; }
    IStoryScenes* StoryScenes() const { return _storyScenes; }
    IPlayerRepositioningService* PlayerRepositioningService() const { return _playerRepositioningService; }

private:
    IMissionPointProvider* _pointsProvider;
    IPlayerRespawnPositionStorage* _playerRespawnPositionStorage;
    IFailMissionStageListenerFactory* _failStageListenerFactory;
    IMissionEntityProvider* _entityProvider;
    IAssetDatabase* _assetDatabase;
    IGameObjectFactory* _gameObjectFactory;
    IMissionObjectivePresenter* _missionObjectivePresenter;
    IPointsOfInterestStorage* _pointsOfInterestStorage;
    IPlayerProvider* _playerProvider;
    IWindowProvider* _windowProvider;
    ICountdownPopupService* _countdownService;
    IFadePopupService* _fadePopupService;
    IInputService* _inputService;
    ICutsceneManager* _cutsceneManager;
    IUINavigator* _uiNavigator;
    ISceneLoader* _sceneLoader;
    IStoryScenes* _storyScenes;
    IPlayerRepositioningService* _playerRepositioningService;
};

}  // namespace game
