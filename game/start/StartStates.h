#pragma once
#include "engine/loop/Task.h"
#include "game/start/GameStateMachine.h"

// From the program's start to the moment when the player can play. Each state chooses the next one.

namespace game {

class CollectableHeal;
class CollectableLoot;
class CollectableWeapon;
class IAudioConfigProvider;
class ICarTrafficService;
class ICashViewService;
class IConfigProviderService;
class IDeviceSettingsProvider;
class IDropConfigurations;
class IFirebaseAppService;
class IGameConfigVersionProvider;
class IGameMigrateService;
class IGameObjectFactory;
class IGameService;
class IGameStateStorage;
class INativeServicesInitializer;
class IPlayerTagsService;
class IRemoteDataService;
class ISceneLoader;
class ISceneService;
class ISpawnLootManager;
class ITriggerableActionsQueueController;
class IUnitFactory;
class IUnitPoolConfigurations;
class IUnitSkinPool;
struct IWindowProvider;
class IWorldResourcesInitializer;
class PoolsStorage;
class SignalBus;

/// A state of the start that has to wait. An error ends the start and is shown to the player.
class AbstractWaitingState : public AbstractGameState {
public:
    using AbstractGameState::AbstractGameState;
    void Enter() final { Guard(Run()).Forget(); }

protected:
    virtual Task<> Run() = 0;

private:
    Task<> Guard(Task<> run);
};

class BootstrapState final : public AbstractGameState {
public:
    BootstrapState(GameStateMachine* stateMachine, IWindowProvider* windowProvider)
        : AbstractGameState(stateMachine), _windowProvider(windowProvider) {}
    void Enter() override;
    void Exit() override;

private:
    IWindowProvider* _windowProvider;
};

/// Connects to the external services and loads the configuration that they may change.
class ServicesInitializeState final : public AbstractWaitingState {
public:
    ServicesInitializeState(GameStateMachine* stateMachine, IFirebaseAppService* firebaseAppService,
                            IRemoteDataService* remoteDataService,
                            IGameConfigVersionProvider* gameConfigVersionProvider, IWindowProvider* windowProvider);
    void Exit() override;

private:
    Task<> Run() override;

    IFirebaseAppService* _firebaseAppService;
    IRemoteDataService* _remoteDataService;
    IGameConfigVersionProvider* _gameConfigVersionProvider;
    IWindowProvider* _windowProvider;
};

/// Loads the saved game, or creates a new one.
class GameInitializeState final : public AbstractGameState {
public:
    GameInitializeState(GameStateMachine* stateMachine, IGameService* gameService,
                        IDeviceSettingsProvider* deviceSettingsProvider, IGameStateStorage* gameStateStorage,
                        ICashViewService* cashViewService, IGameMigrateService* migrateService);
    void Enter() override;
    void Exit() override;

private:
    IGameService* _gameService;
    IDeviceSettingsProvider* _deviceSettingsProvider;
    IGameStateStorage* _gameStateStorage;
    ICashViewService* _cashViewService;
    IGameMigrateService* _migrateService;
};

class InitializeSingletonesState final : public AbstractGameState {
public:
    InitializeSingletonesState(GameStateMachine* stateMachine, IGameObjectFactory* gameObjectFactory,
                               IAudioConfigProvider* audioConfigProvider);
    void Enter() override;
    void Exit() override {}

private:
    IGameObjectFactory* _gameObjectFactory;
    IAudioConfigProvider* _audioConfigProvider;
};

/// Initialises the services that need the saved game, now that there is one.
class PreloadedState final : public AbstractGameState {
public:
    PreloadedState(GameStateMachine* stateMachine, IObjectResolver* objectResolver, IWindowProvider* windowProvider,
                   IPlayerTagsService* playerTagsService);
    void Enter() override;
    void Exit() override;

private:
    IObjectResolver* _objectResolver;
    IWindowProvider* _windowProvider;
    IPlayerTagsService* _playerTagsService;
};

/// Creates things in advance that would otherwise make the first minutes stutter.
class InitializeResourcesState final : public AbstractWaitingState {
public:
    static constexpr int PrewarmResourceAmount = 5;
    static constexpr int PrewarmHealAmount = 4;
    static constexpr int PrewarmWeaponAmount = 2;

    InitializeResourcesState(GameStateMachine* stateMachine, IWindowProvider* windowProvider,
                             ICarTrafficService* carTrafficService, IUnitSkinPool* unitSkinPool,
                             IUnitFactory* unitFactory, IUnitPoolConfigurations* unitPoolConfigurations,
                             ISpawnLootManager* spawnLootManager, PoolsStorage* poolsStorage,
                             IDropConfigurations* dropConfigurations,
                             IWorldResourcesInitializer* worldResourcesInitializer,
                             IConfigProviderService* configProviderService);
    void Exit() override;

private:
    Task<> Run() override;
    void PrewarmLoot();

    IWindowProvider* _windowProvider;
    ICarTrafficService* _carTrafficService;
    IUnitSkinPool* _unitSkinPool;
    IUnitFactory* _unitFactory;
    IUnitPoolConfigurations* _unitPoolConfigurations;
    ISpawnLootManager* _spawnLootManager;
    PoolsStorage* _poolsStorage;
    IDropConfigurations* _dropConfigurations;
    IWorldResourcesInitializer* _worldResourcesInitializer;
    IConfigProviderService* _configProviderService;
};

class LoadLevelState final : public AbstractWaitingState {
public:
    LoadLevelState(GameStateMachine* stateMachine, ISceneLoader* sceneLoader, ISceneService* sceneService,
                   IWindowProvider* windowProvider);
    void Exit() override;

private:
    Task<> Run() override;

    ISceneLoader* _sceneLoader;
    ISceneService* _sceneService;
    IWindowProvider* _windowProvider;
};

/// The last state of the start. Its signal begins the game itself.
class LoginGameState final : public AbstractWaitingState {
public:
    LoginGameState(GameStateMachine* stateMachine, ITriggerableActionsQueueController* triggeredActionsQueueController,
                   SignalBus* signalBus, INativeServicesInitializer* nativeServicesInitializer);
    void Exit() override {}

private:
    Task<> Run() override;

    ITriggerableActionsQueueController* _triggeredActionsQueueController;
    SignalBus* _signalBus;
    INativeServicesInitializer* _nativeServicesInitializer;
};

/// The player's first choice. No state enters it.
class SelectPlayerGenderState final : public AbstractGameState {
public:
    SelectPlayerGenderState(GameStateMachine* stateMachine, IWindowProvider* windowProvider,
                            IGameStateStorage* gameStateStorage);
    void Enter() override;
    void Exit() override;
    void CompleteCutscene();

private:
    void HideSelectGenderView();

    IWindowProvider* _windowProvider;
    IGameStateStorage* _gameStateStorage;
};

}  // namespace game
