/*
 * Takes the game from launch to a finished login as a chain of states, in which a state does its
 * part and then asks the shared state machine for the next. The order is bootstrap, outside
 * services, saved game, audio and effects, INeedInitialize services, pools, level scene, login;
 * the choice of gender is a side state that also leads to login. States that have to wait work in
 * a coroutine, Run, and the others work directly in Enter. Loading progress climbs along the way
 * from 0.3 to 0.98.
 */
#include "game/Infrastructure/GameStateMachine/StartStates.h"

#include "engine/program/Application.h"
#include "engine/services/Attribution.h"
#include "engine/services/CrashReports.h"
#include "game/Analytic/Analytics.h"
#include "game/Analytic/TechFunnelLogger.h"
#include "game/Audio/Core/IAudioConfigProvider.h"
#include "game/DefaultUtils/Coroutines/CoroutineExtention.h"
#include "game/DefaultUtils/DebugLogs/DevLogs.h"
#include "game/DefaultUtils/SignalBus.h"
#include "game/DefaultUtils/TaskExtensions.h"
#include "game/Features/Spawners/CollectableLoot.h"
#include "game/Features/Spawners/ISpawnLootManager.h"
#include "game/Features/Spawners/UnitDropConfig.h"
#include "game/Features/Traffic/ICarTrafficService.h"
#include "game/Features/TriggerableActions/ITriggerableActionsQueueController.h"
#include "game/GOAP/Utils/WarmupGoapUtility.h"
#include "game/GameServices/IDeviceSettingsProvider.h"
#include "game/GameServices/IGameConfigVersionProvider.h"
#include "game/GameServices/ISceneService.h"
#include "game/GameServices/Signals/Signals.h"
#include "game/GameServices/World/IWorldResourcesInitializer.h"
#include "game/Infrastructure/AssetFactory/IGameObjectFactory.h"
#include "game/Infrastructure/INeedInitialize.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Infrastructure/StartFailure.h"
#include "game/Other/Effects/EffectsInvoker.h"
#include "game/Other/PoolsStorage.h"
#include "game/Services/Firebase/FirebaseAppService.h"
#include "game/Services/Firebase/IRemoteDataService.h"
#include "game/Services/NativeServicesInitializer.h"
#include "game/UI_Bindings/Providers/IWindowProvider.h"
#include "game/UI_Implementations/Popups/Loading/LoadingPopupViewModel.h"
#include "game/UI_Implementations/Screens/Flow/FlowViewModels.h"
#include "game/Units/CoreUnit/Damage/DamageObject.h"
#include "game/Units/Factory/IUnitFactory.h"
#include "game/Units/Factory/IUnitPoolConfigurations.h"
#include "game/Units/Factory/IUnitSkinPool.h"
#include "game/Utility/Scenes/ISceneLoader.h"
#include "game/Velmora/Common/Metagame/Core/Contents.h"
#include "game/Velmora/Common/Metagame/Services/ICashViewService.h"
#include "game/Velmora/Common/Metagame/Services/IGameMigrateService.h"
#include "game/Velmora/Common/Metagame/Services/IGameService.h"
#include "game/Velmora/Common/Metagame/Services/IGameStateStorage.h"
#include "game/Velmora/Common/Metagame/Services/IPlayerTagsService.h"

namespace game {

BINDING(GameStatesFactory) { builder.Bind<IGameStatesFactory, GameStatesFactory>(); }
// The states take a GameStateMachine pointer in their constructors, so the machine is bound under
// its own type as well as under its interfaces.
BINDING(GameStateMachine) { builder.BindInterfacesAndSelfTo<GameStateMachine>(); }
// States are bound by their concrete type, the same type that calls such as
// Enter<BootstrapState>() name.
BINDING(BootstrapState) { builder.Bind<BootstrapState>(); }
BINDING(GameInitializeState) { builder.Bind<GameInitializeState>(); }
BINDING(InitializeResourcesState) { builder.Bind<InitializeResourcesState>(); }
BINDING(LoadLevelState) { builder.Bind<LoadLevelState>(); }
BINDING(LoginGameState) { builder.Bind<LoginGameState>(); }
BINDING(InitializeSingletonesState) { builder.Bind<InitializeSingletonesState>(); }
BINDING(PreloadedState) { builder.Bind<PreloadedState>(); }
BINDING(SelectPlayerGenderState) { builder.Bind<SelectPlayerGenderState>(); }
BINDING(ServicesInitializeState) { builder.Bind<ServicesInitializeState>(); }

namespace {

// Nothing here stops the bar from going back, so the numbers at the callers have to rise in the
// order of the chain: 0.3, 0.5, 0.7, 0.8, 0.9 and 0.98.
void SetProgress(IWindowProvider& windows, float value) {
    windows.GetPopup<LoadingPopupViewModel>(true)->UpdateProgress.Execute(value, 0, 0);
}

}  // namespace

// Once a coroutine has been suspended, its exceptions can no longer reach the try block of the
// code that started it, such as Game::Initialize, so they are caught here. Cancellation counts as
// a normal end and is dropped in silence; other errors go to StartFailure. The task is taken by
// value, which keeps it alive in this coroutine's frame while it is awaited.
Task<> AbstractWaitingState::Guard(Task<> run) {
    try {
        co_await run;
    } catch (const OperationCancelledError&) {
    } catch (...) {
        StartFailure::Show(std::current_exception());
    }
}

// ---- bootstrap

void BootstrapState::Enter() {
    TechFunnelLogger::WriteEvent("BootstrapState.Enter");
    SetProgress(*_windowProvider, 0.3f);
    // Comes after the progress step, since the next state may begin its work inside this call.
    stateMachine->Enter<ServicesInitializeState>();
}
void BootstrapState::Exit() { TechFunnelLogger::WriteEvent("BootstrapState.Exit"); }

// ---- services from outside

ServicesInitializeState::ServicesInitializeState(GameStateMachine* stateMachine,
                                                 IFirebaseAppService* firebaseAppService,
                                                 IRemoteDataService* remoteDataService,
                                                 IGameConfigVersionProvider* gameConfigVersionProvider,
                                                 IWindowProvider* windowProvider)
    : AbstractWaitingState(stateMachine),
      _firebaseAppService(firebaseAppService),
      _remoteDataService(remoteDataService),
      _gameConfigVersionProvider(gameConfigVersionProvider),
      _windowProvider(windowProvider) {}

// Works strictly in sequence: Firebase gets its chance, the remote data is loaded, and then the
// version is asked for, so that the configuration finds the loaded values when it takes them up.
Task<> ServicesInitializeState::Run() {
    TechFunnelLogger::WriteEvent("ServicesInitializeState.Enter");
    // The flag is shared and not tied to this state, so it is cleared before the first wait in
    // case it is still set.
    CoroutineExtention::IsPaused = false;
    TechFunnelLogger::WriteEvent("InitializeFirebase.Begin");
    try {
        // Waits ten seconds at most. An answer after 4 seconds lets Run go on at once; with no
        // answer by the tenth second, TimeoutError is caught below and the start continues.
        // Another kind of error is not caught here and leaves Run before GameInitializeState is
        // entered.
        co_await TaskExtensions::TimeoutAfter(_firebaseAppService->Initialize(), TimeSpan::FromSeconds(10));
    } catch (const TimeoutError&) {
        DevLogs::LogError("The outside services do not answer. The game starts without them.");
    }
    // Written after a timeout too, so this event says that the step is over, not that Firebase is
    // ready.
    TechFunnelLogger::WriteEvent("InitializeFirebase.End");
    TechFunnelLogger::WriteEvent("LoadRemoteData.Begin");
    // The span is 43200 seconds, or twelve hours. The call stands outside the try block and has no
    // TimeoutAfter around it, so its errors end Run and its waiting time holds up the whole start.
    co_await _remoteDataService->LoadData(TimeSpan::FromSeconds(12 * 3600));
    TechFunnelLogger::WriteEvent("LoadRemoteData.End");
    // Asking for the version is what makes the configuration take up the values from afar.
    const std::string version = _gameConfigVersionProvider->GetVersion();
    // Asked after GetVersion, because that call is what settles the configuration. With a version
    // that did not come from afar, the session carries no TestGroup parameter.
    if (_gameConfigVersionProvider->IsRemoteVersion()) {
        Attribution::Current().AddSessionParameter("TestGroup", version);
    }
    Analytics::ControlGroup();
    stateMachine->Enter<GameInitializeState>();
}
void ServicesInitializeState::Exit() {
    TechFunnelLogger::WriteEvent("ServicesInitializeState.Exit");
    SetProgress(*_windowProvider, 0.5f);
}

// ---- the saved game

GameInitializeState::GameInitializeState(GameStateMachine* stateMachine, IGameService* gameService,
                                         IDeviceSettingsProvider* deviceSettingsProvider,
                                         IGameStateStorage* gameStateStorage, ICashViewService* cashViewService,
                                         IGameMigrateService* migrateService)
    : AbstractGameState(stateMachine),
      _gameService(gameService),
      _deviceSettingsProvider(deviceSettingsProvider),
      _gameStateStorage(gameStateStorage),
      _cashViewService(cashViewService),
      _migrateService(migrateService) {}

// A saved game is migrated and its cash passed to the view. Without one a new game is created, and
// nothing is added to the cash view in that branch.
void GameInitializeState::Enter() {
    TechFunnelLogger::WriteEvent("GameInitializeState.Enter");
    if (_gameService->IsGameCreated()) {
        std::shared_ptr<GameState> state = _gameStateStorage->Get();
        // Has to come before the amounts are read: Migrate gets the same state object, and the
        // cash below should be what migration leaves in it.
        _migrateService->Migrate(state);
        // The saved amounts are handed over as additions. With 500 in cash and 200 in the safe,
        // AddCash gets 500 and AddSafeCash gets 200; passing through this branch again would hand
        // them over again.
        _cashViewService->AddCash(state->Inventory.Cash.Amount());
        _cashViewService->AddSafeCash(state->Inventory.SafeCash.Amount());
    } else {
        _gameService->CreateGame({.Nickname = "Player",
                                  .DeviceId = _deviceSettingsProvider->GetDeviceId(),
                                  .ApplicationStore = _deviceSettingsProvider->GetApplicationStore(),
                                  .ClientVersion = Application::Version()});
    }
    stateMachine->Enter<InitializeSingletonesState>();
}
void GameInitializeState::Exit() { TechFunnelLogger::WriteEvent("GameInitializeState.Exit"); }

// ---- what exists once

InitializeSingletonesState::InitializeSingletonesState(GameStateMachine* stateMachine,
                                                       IGameObjectFactory* gameObjectFactory,
                                                       IAudioConfigProvider* audioConfigProvider)
    : AbstractGameState(stateMachine),
      _gameObjectFactory(gameObjectFactory),
      _audioConfigProvider(audioConfigProvider) {}

// Makes the audio managers and the effects before PreloadedState initialises the services. No
// funnel event is written in this method, so a stop here shows up as a missing
// PreloadedState.Enter.
void InitializeSingletonesState::Enter() {
    _gameObjectFactory->Instantiate(_audioConfigProvider->MusicManagerTemplate());
    _gameObjectFactory->Instantiate(_audioConfigProvider->SoundManagerTemplate(), nullptr, true);
    EffectsInvoker::PrewarmSingletone();
    stateMachine->Enter<PreloadedState>();
}

// ---- the second wave of initialisation

PreloadedState::PreloadedState(GameStateMachine* stateMachine, IObjectResolver* objectResolver,
                               IWindowProvider* windowProvider, IPlayerTagsService* playerTagsService)
    : AbstractGameState(stateMachine),
      _objectResolver(objectResolver),
      _windowProvider(windowProvider),
      _playerTagsService(playerTagsService) {}

void PreloadedState::Enter() {
    TechFunnelLogger::WriteEvent("PreloadedState.Enter");
    const bool isOffline = !Application::HasNetwork();
    // The tag is decided once. If it does not exist yet, a start without network passes true and a
    // start with network passes false; an existing tag is left alone, whatever the network is now.
    // It comes before the loop so that the services initialised there can already find it.
    if (!_playerTagsService->IsTagExist("Suspect")) _playerTagsService->SetTagActive("Suspect", isOffline);
    // The services are initialised one after another in the order that ResolveAll returns. An
    // exception from one of them leaves the rest uninitialised and keeps InitializeResourcesState
    // from being entered.
    for (INeedInitialize* service : _objectResolver->ResolveAll<INeedInitialize>()) service->Initialize();
    stateMachine->Enter<InitializeResourcesState>();
}
void PreloadedState::Exit() {
    TechFunnelLogger::WriteEvent("PreloadedState.Exit");
    SetProgress(*_windowProvider, 0.7f);
}

// ---- what is made beforehand

InitializeResourcesState::InitializeResourcesState(GameStateMachine* stateMachine, IWindowProvider* windowProvider,
                                                   ICarTrafficService* carTrafficService, IUnitSkinPool* unitSkinPool,
                                                   IUnitFactory* unitFactory,
                                                   IUnitPoolConfigurations* unitPoolConfigurations,
                                                   ISpawnLootManager* spawnLootManager, PoolsStorage* poolsStorage,
                                                   IDropConfigurations* dropConfigurations,
                                                   IWorldResourcesInitializer* worldResourcesInitializer)
    : AbstractWaitingState(stateMachine),
      _windowProvider(windowProvider),
      _carTrafficService(carTrafficService),
      _unitSkinPool(unitSkinPool),
      _unitFactory(unitFactory),
      _unitPoolConfigurations(unitPoolConfigurations),
      _spawnLootManager(spawnLootManager),
      _poolsStorage(poolsStorage),
      _dropConfigurations(dropConfigurations),
      _worldResourcesInitializer(worldResourcesInitializer) {}

// The waits are in a row, not side by side, so a step starts when the one before it has finished.
// World resources come ahead of the pools, and skins ahead of the units, so that what was asked
// for earlier is ready when later steps run. The level is entered after the last wait.
Task<> InitializeResourcesState::Run() {
    DamageObject::Warmup(100);
    WarmupGoapUtility::Warmup();
    co_await _worldResourcesInitializer->InitializeResourcesAsync();
    _poolsStorage->PreWarm();
    co_await _unitSkinPool->PrewarmAsync(_unitPoolConfigurations->SkinsToPreCreate());
    co_await _unitFactory->PrewarmNpcAsync(_unitPoolConfigurations->UnitsToPreCreateAmount());
    co_await _unitFactory->PrewarmAgentsAsync(_unitPoolConfigurations->AgentsToPreCreate());
    PrewarmLoot();
    co_await _carTrafficService->PrewarmCarsAsync();
    stateMachine->Enter<LoadLevelState>();
}

// Prewarms one container for each of three kinds of loot, namely the first one in the
// configuration that holds that kind.
void InitializeResourcesState::PrewarmLoot() {
    std::vector<const DropConfig*> drops;
    for (const auto& item : _dropConfigurations->BaseDrop()) {
        // Pointers are kept, not copies, so the configurations must stay alive and unchanged until
        // the end of this method. Flattening keeps the configured order, which decides what counts
        // as first below.
        for (const DropConfig& drop : item->Drop()) drops.push_back(&drop);
    }
    // Takes the first matching drop and stops. With drops heal A, resource B and resource C, the
    // call for ResourceContent skips A, prewarms the container of B and never looks at C. If
    // nothing matches, that kind is left without prewarming and no error is raised.
    auto prewarm = [&]<class Content, class Pickup>(int amount) {
        for (const DropConfig* drop : drops) {
            // The cast gives null for another kind of content and also for an empty Content
            // pointer, so both are skipped. Classes derived from Content match as well.
            if (dynamic_cast<const Content*>(drop->Content.get()) == nullptr) continue;
            _spawnLootManager->PrewarmThrowable<Pickup>(drop->DropContainerID, amount);
            // Leaves the lambda only; PrewarmLoot goes on with the next kind.
            return;
        }
    };
    // The two types appear in no parameter and cannot be deduced, so they are spelled out through
    // operator().
    prewarm.template operator()<ResourceContent, CollectableLoot>(PrewarmResourceAmount);
    prewarm.template operator()<HealContent, CollectableHeal>(PrewarmHealAmount);
    prewarm.template operator()<WeaponContent, CollectableWeapon>(PrewarmWeaponAmount);
}
void InitializeResourcesState::Exit() { SetProgress(*_windowProvider, 0.8f); }

// ---- the level

LoadLevelState::LoadLevelState(GameStateMachine* stateMachine, ISceneLoader* sceneLoader, ISceneService* sceneService,
                               IWindowProvider* windowProvider)
    : AbstractWaitingState(stateMachine),
      _sceneLoader(sceneLoader),
      _sceneService(sceneService),
      _windowProvider(windowProvider) {}

Task<> LoadLevelState::Run() {
    TechFunnelLogger::WriteEvent("LoadLevelState.Enter");
    // The mission's scene id has to be set by now, as its value is dereferenced. It is copied into
    // a string that lives until the wait is over.
    co_await _sceneLoader->Load(std::string(*_sceneService->CurrentMissionSceneId().Value()), false);
    // Set here and not in Exit, so the bar moves as soon as the scene is loaded and before login
    // is entered.
    SetProgress(*_windowProvider, 0.9f);
    stateMachine->Enter<LoginGameState>();
}
void LoadLevelState::Exit() { TechFunnelLogger::WriteEvent("LoadLevelState.Exit"); }

// ---- login

LoginGameState::LoginGameState(GameStateMachine* stateMachine,
                               ITriggerableActionsQueueController* triggeredActionsQueueController,
                               SignalBus* signalBus, INativeServicesInitializer* nativeServicesInitializer)
    : AbstractWaitingState(stateMachine),
      _triggeredActionsQueueController(triggeredActionsQueueController),
      _signalBus(signalBus),
      _nativeServicesInitializer(nativeServicesInitializer) {}

// Last link of the chain: it asks for no further state and ends by firing LoginCompleteSignal.
Task<> LoginGameState::Run() {
    co_await _triggeredActionsQueueController->Trigger(TriggerableActionTriggerType::Login);
    _nativeServicesInitializer->InitializeServices();
    Analytics::GameLoaded();
    // Reached only when the login actions and the calls above have not thrown, so a start that
    // failed earlier is not reported as a completed launch.
    CrashReports::Current().LaunchCompleted();
    // Stays last, so that listeners run after the native services have been asked to initialise
    // and the launch has been reported.
    _signalBus->Fire(LoginCompleteSignal{});
}

// ---- the player's first choice

SelectPlayerGenderState::SelectPlayerGenderState(GameStateMachine* stateMachine, IWindowProvider* windowProvider,
                                                 IGameStateStorage* gameStateStorage)
    : AbstractGameState(stateMachine), _windowProvider(windowProvider), _gameStateStorage(gameStateStorage) {}

// A choice saved earlier leads straight to login. Otherwise the loading popup is hidden to clear
// the view, and the state stays as it is until CompleteCutscene is called.
void SelectPlayerGenderState::Enter() {
    TechFunnelLogger::WriteEvent("SelectPlayerGenderState.Enter");
    if (_gameStateStorage->Get()->IsGenderSelected) return stateMachine->Enter<LoginGameState>();
    Analytics::CutsceneStart();
    _windowProvider->GetPopup<LoadingPopupViewModel>(true)->Hide().Execute(nullptr);
}
void SelectPlayerGenderState::Exit() { TechFunnelLogger::WriteEvent("SelectPlayerGenderState.Exit"); }

void SelectPlayerGenderState::CompleteCutscene() {
    auto* model = _windowProvider->GetScreen<SelectPlayerGenderPopupViewModel>();
    model->TryShow().Execute(nullptr);
    // The way on hangs on the hiding of the screen: when Hide runs, the listener calls
    // HideSelectGenderView, which saves and moves on to login.
    model->Hide().AddListener({this, [this](CompleteAction) { HideSelectGenderView(); }});
}
void SelectPlayerGenderState::HideSelectGenderView() {
    // Set before Save, so that the flag is part of what is stored and the next pass through Enter
    // skips the choice.
    _gameStateStorage->Get()->IsGenderSelected = true;
    _gameStateStorage->Save();
    // Login is entered from the callback, after the loading popup has been asked to show again,
    // and not directly from this method.
    _windowProvider->GetPopup<LoadingPopupViewModel>(true)->TryShow().Execute(
        {this, [this] { stateMachine->Enter<LoginGameState>(); }});
    SetProgress(*_windowProvider, 0.98f);
}

}  // namespace game
