#include <memory>

#include "engine/base/Errors.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/Features/Cheats/IPlayerUnitCheats.h"
#include "game/Features/CityCrowd/CityCrowdStopAreaStorage.h"
#include "game/Features/Crime/ICrimeRepository.h"
#include "game/Features/Crime/ICrimeStarsSystem.h"
#include "game/Features/EnvironmentEffects/IEnvironmentEffectService.h"
#include "game/Features/Map/MapViewModels.h"
#include "game/Features/Traffic/ICarTrafficService.h"
#include "game/Features/Traffic/ITrafficLightService.h"
#include "game/GameServices/Encounters/IEncountersService.h"
#include "game/GameServices/Mission/Actions/IMissionAction.h"
#include "game/GameServices/Mission/Actions/MissionActionConfigs.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/UI_Bindings/Providers/IWindowProvider.h"
#include "game/UI_Implementations/Popups/Cash/CashPopupViewModels.h"
#include "game/UI_Implementations/Popups/EnemiesHealth/HealthBarSetPopupViewModel.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/Attributes/UnitAttribute.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/CoreUnit/UnitUtils.h"
#include "game/Units/Player/IPlayerProvider.h"

namespace game {

DESCRIBE(AllowCrimeRegistrationConfig)
DESCRIBE(BlockCrimeRegistrationConfig, ResetCrime)
DESCRIBE(AllowSpawnEncounterConfig)
DESCRIBE(BlockSpawnEncounterConfig)
DESCRIBE(BlockSpawnCarsConfig, BlockSpawnCarsRadius, BlockSpawnCarsMissionPoint, ForceRedTrafficLights)
DESCRIBE(UnblockSpawnCarsConfig, RestoreRedTrafficLights)
DESCRIBE(CreateStopNpcSphereConfig, SphereTag, Radius, CenterPosition)
DESCRIBE(RemoveStopNpcSphereConfig, SphereTag)
DESCRIBE(DisablePlayerGodMode)
DESCRIBE(EnablePlayerGodMode)
DESCRIBE(ForceExitCarActionConfig)
DESCRIBE(HideBaseUIConfig)
DESCRIBE(ShowBaseUIConfig)
DESCRIBE(OverridePlayerFirstTimeSpawnConfig, SpawnPoint)
DESCRIBE(StartEnvironmentEffectConfig, EffectId)
DESCRIBE(StopEnvironmentEffectConfig)

namespace {

/// One that is done at once.
template <class TConfig> class MissionAction : public Implements<IMissionAction> {
public:
    Task<> Invoke() override {
        Run();
        co_return;
    }

protected:
    MissionAction(const TConfig& config, const MissionActionContext& context) : Config(config), Context(context) {}
    virtual void Run() = 0;
    const MissionPointConfig& Point(const MissionPointId& id) const { return Context.PointProvider->Get(id); }

    const TConfig& Config;
    const MissionActionContext Context;
};

class AllowCrimeRegistrationAction final : public MissionAction<AllowCrimeRegistrationConfig> {
public:
    AllowCrimeRegistrationAction(const AllowCrimeRegistrationConfig& config, const MissionActionContext& context,
                                 ICrimeRepositoryService* crimeRepositoryService)
        : MissionAction(config, context), _crimeRepositoryService(crimeRepositoryService) {}

private:
    void Run() override { _crimeRepositoryService->UnblockCrimeRegistration(Context.MissionName); }

    ICrimeRepositoryService* _crimeRepositoryService;
};

class BlockCrimeRegistrationAction final : public MissionAction<BlockCrimeRegistrationConfig> {
public:
    BlockCrimeRegistrationAction(const BlockCrimeRegistrationConfig& config, const MissionActionContext& context,
                                 ICrimeRepositoryService* crimeRepositoryService, ICrimeRepository* crimeRepository,
                                 ICrimeStarsSystem* crimeStarsSystem)
        : MissionAction(config, context),
          _crimeRepositoryService(crimeRepositoryService),
          _crimeRepository(crimeRepository),
          _crimeStarsSystem(crimeStarsSystem) {}

private:
    void Run() override {
        _crimeRepositoryService->BlockCrimeRegistration(Context.MissionName);
        if (!Config.ResetCrime) return;
        _crimeRepository->Clear();
        _crimeStarsSystem->Reset();
    }

    ICrimeRepositoryService* _crimeRepositoryService;
    ICrimeRepository* _crimeRepository;
    ICrimeStarsSystem* _crimeStarsSystem;
};

class AllowSpawnEncounterAction final : public Implements<IMissionAction> {
public:
    AllowSpawnEncounterAction(const AllowSpawnEncounterConfig&, const MissionActionContext&,
                              IEncountersService* encountersService)
        : _encountersService(encountersService) {}
    Task<> Invoke() override { co_await _encountersService->StartSpawnProcess(); }

private:
    IEncountersService* _encountersService;
};
class BlockSpawnEncounterAction final : public Implements<IMissionAction> {
public:
    BlockSpawnEncounterAction(const BlockSpawnEncounterConfig&, const MissionActionContext&,
                              IEncountersService* encountersService)
        : _encountersService(encountersService) {}
    Task<> Invoke() override { co_await _encountersService->StopSpawnProcess(); }

private:
    IEncountersService* _encountersService;
};

class BlockSpawnCarsAction final : public MissionAction<BlockSpawnCarsConfig> {
public:
    BlockSpawnCarsAction(const BlockSpawnCarsConfig& config, const MissionActionContext& context,
                         ICarTrafficService* carTrafficService, ITrafficLightService* trafficLightService)
        : MissionAction(config, context),
          _carTrafficService(carTrafficService),
          _trafficLightService(trafficLightService) {}

private:
    void Run() override {
        _carTrafficService->AddStopArea(Point(Config.BlockSpawnCarsMissionPoint).Position(),
                                        Config.BlockSpawnCarsRadius);
        if (Config.ForceRedTrafficLights) _trafficLightService->SetAllSignals(TrafficLightState::Stop);
    }

    ICarTrafficService* _carTrafficService;
    ITrafficLightService* _trafficLightService;
};
class UnblockSpawnCarsAction final : public MissionAction<UnblockSpawnCarsConfig> {
public:
    UnblockSpawnCarsAction(const UnblockSpawnCarsConfig& config, const MissionActionContext& context,
                           ICarTrafficService* carTrafficService, ITrafficLightService* trafficLightService)
        : MissionAction(config, context),
          _carTrafficService(carTrafficService),
          _trafficLightService(trafficLightService) {}

private:
    void Run() override {
        _carTrafficService->ClearStopAreas();
        if (Config.RestoreRedTrafficLights) _trafficLightService->SynchronizeLights();
    }

    ICarTrafficService* _carTrafficService;
    ITrafficLightService* _trafficLightService;
};

class CreateStopNpcSphereAction final : public MissionAction<CreateStopNpcSphereConfig> {
public:
    CreateStopNpcSphereAction(const CreateStopNpcSphereConfig& config, const MissionActionContext& context,
                              ICityCrowdStopAreaStorage* stopAreaStorage)
        : MissionAction(config, context), _stopAreaStorage(stopAreaStorage) {}

private:
    void Run() override {
        _stopAreaStorage->AddStopArea(std::make_shared<SphereCrowdStopArea>(
            Config.SphereTag, Point(Config.CenterPosition).Position(), Config.Radius));
    }

    ICityCrowdStopAreaStorage* _stopAreaStorage;
};
class RemoveStopNpcSphereAction final : public MissionAction<RemoveStopNpcSphereConfig> {
public:
    RemoveStopNpcSphereAction(const RemoveStopNpcSphereConfig& config, const MissionActionContext& context,
                              ICityCrowdStopAreaStorage* stopAreaStorage)
        : MissionAction(config, context), _stopAreaStorage(stopAreaStorage) {}

private:
    void Run() override { _stopAreaStorage->RemoveStopArea(Config.SphereTag); }

    ICityCrowdStopAreaStorage* _stopAreaStorage;
};

template <class TConfig, bool IsOn> class SetPlayerGodModeAction final : public MissionAction<TConfig> {
public:
    SetPlayerGodModeAction(const TConfig& config, const MissionActionContext& context,
                           IPlayerUnitCheats* playerUnitCheats)
        : MissionAction<TConfig>(config, context), _playerUnitCheats(playerUnitCheats) {}

private:
    void Run() override { _playerUnitCheats->SetIsGodModeActive(IsOn); }

    IPlayerUnitCheats* _playerUnitCheats;
};
using EnablePlayerGodModeAction = SetPlayerGodModeAction<EnablePlayerGodMode, true>;
using DisablePlayerGodModeAction = SetPlayerGodModeAction<DisablePlayerGodMode, false>;

class ForceExitCarAction final : public Implements<IMissionAction> {
public:
    ForceExitCarAction(const ForceExitCarActionConfig&, const MissionActionContext&, IPlayerProvider* playerProvider)
        : _playerProvider(playerProvider) {}
    Task<> Invoke() override {
        IUnitState* state = _playerProvider->Player()->State();
        if (state->InVehicle()) state->Attributes()->TryApply(UnitAttributesUtility::LeaveVehicle);
        co_await NextUpdate{};
    }

private:
    IPlayerProvider* _playerProvider;
};

class HideBaseUIRegistrationAction final : public MissionAction<HideBaseUIConfig> {
public:
    HideBaseUIRegistrationAction(const HideBaseUIConfig& config, const MissionActionContext& context,
                                 IWindowProvider* windowProvider)
        : MissionAction(config, context), _windowProvider(windowProvider) {}

private:
    void Run() override {
        _windowProvider->GetPopup<CityCashPopupViewModel>()->Hide().Execute(nullptr);
        _windowProvider->GetPopup<HealthBarSetPopupViewModel>()->Hide().Execute(nullptr);
        _windowProvider->GetPopup<MinimapViewModel>()->Hide().Execute(nullptr);
    }

    IWindowProvider* _windowProvider;
};
class ShowBaseUIRegistrationAction final : public MissionAction<ShowBaseUIConfig> {
public:
    ShowBaseUIRegistrationAction(const ShowBaseUIConfig& config, const MissionActionContext& context,
                                 IWindowProvider* windowProvider)
        : MissionAction(config, context), _windowProvider(windowProvider) {}

private:
    void Run() override {
        if (_windowProvider->GetScreen<GameMenuViewModel>()->IsEnabled) return;
        _windowProvider->GetPopup<HealthBarSetPopupViewModel>()->TryShow().Execute(nullptr);
        _windowProvider->GetPopup<MinimapViewModel>()->TryShow().Execute(nullptr);
    }

    IWindowProvider* _windowProvider;
};

class OverridePlayerFirstTimeSpawnAction final : public Implements<IMissionAction> {
public:
    OverridePlayerFirstTimeSpawnAction(const OverridePlayerFirstTimeSpawnConfig& config,
                                       const MissionActionContext& context, IPlayerProvider* playerProvider)
        : _config(config), _pointProvider(*context.PointProvider), _playerProvider(playerProvider) {}
    Task<> Invoke() override {
        const MissionPointConfig& point = _pointProvider.Get(_config.SpawnPoint);
        return UnitUtils::TeleportToAsync(_playerProvider->Player(), point.Position(), point.Rotation());
    }

private:
    const OverridePlayerFirstTimeSpawnConfig& _config;
    IMissionPointProvider& _pointProvider;
    IPlayerProvider* _playerProvider;
};

class StartEnvironmentEffectAction final : public MissionAction<StartEnvironmentEffectConfig> {
public:
    StartEnvironmentEffectAction(const StartEnvironmentEffectConfig& config, const MissionActionContext& context,
                                 IEnvironmentEffectService* environmentEffectService)
        : MissionAction(config, context), _environmentEffectService(environmentEffectService) {}

private:
    void Run() override { _environmentEffectService->StartEffect(Config.EffectId); }

    IEnvironmentEffectService* _environmentEffectService;
};
class StopEnvironmentEffectAction final : public MissionAction<StopEnvironmentEffectConfig> {
public:
    StopEnvironmentEffectAction(const StopEnvironmentEffectConfig& config, const MissionActionContext& context,
                                IEnvironmentEffectService* environmentEffectService)
        : MissionAction(config, context), _environmentEffectService(environmentEffectService) {}

private:
    void Run() override { _environmentEffectService->StopEffect(); }

    IEnvironmentEffectService* _environmentEffectService;
};

const MissionActions::Kind<AllowCrimeRegistrationConfig, AllowCrimeRegistrationAction> s_allowCrime;
const MissionActions::Kind<BlockCrimeRegistrationConfig, BlockCrimeRegistrationAction> s_blockCrime;
const MissionActions::Kind<AllowSpawnEncounterConfig, AllowSpawnEncounterAction> s_allowEncounter;
const MissionActions::Kind<BlockSpawnEncounterConfig, BlockSpawnEncounterAction> s_blockEncounter;
const MissionActions::Kind<BlockSpawnCarsConfig, BlockSpawnCarsAction> s_blockCars;
const MissionActions::Kind<UnblockSpawnCarsConfig, UnblockSpawnCarsAction> s_unblockCars;
const MissionActions::Kind<CreateStopNpcSphereConfig, CreateStopNpcSphereAction> s_createSphere;
const MissionActions::Kind<RemoveStopNpcSphereConfig, RemoveStopNpcSphereAction> s_removeSphere;
const MissionActions::Kind<EnablePlayerGodMode, EnablePlayerGodModeAction> s_enableGodMode;
const MissionActions::Kind<DisablePlayerGodMode, DisablePlayerGodModeAction> s_disableGodMode;
const MissionActions::Kind<ForceExitCarActionConfig, ForceExitCarAction> s_exitCar;
const MissionActions::Kind<HideBaseUIConfig, HideBaseUIRegistrationAction> s_hideBaseUI;
const MissionActions::Kind<ShowBaseUIConfig, ShowBaseUIRegistrationAction> s_showBaseUI;
const MissionActions::Kind<OverridePlayerFirstTimeSpawnConfig, OverridePlayerFirstTimeSpawnAction> s_overrideSpawn;
const MissionActions::Kind<StartEnvironmentEffectConfig, StartEnvironmentEffectAction> s_startEffect;
const MissionActions::Kind<StopEnvironmentEffectConfig, StopEnvironmentEffectAction> s_stopEffect;

class MissionActionFactory final : public Implements<IMissionActionFactory> {
public:
    explicit MissionActionFactory(IObjectResolver* services) : _services(services) {}
    std::shared_ptr<IMissionAction> Create(const IMissionActionConfig* missionConfig,
                                           IMissionPointProvider* pointProvider, std::string missionName) override {
        const MissionActionContext context{pointProvider, std::move(missionName)};
        std::shared_ptr<IMissionAction> action =
            missionConfig == nullptr ? nullptr : MissionActions::Make(*_services, *missionConfig, context);
        if (action == nullptr) throw ArgumentOutOfRangeError("There is no action of this kind", "missionConfig");
        return action;
    }

private:
    IObjectResolver* _services;
};

}  // namespace

BINDING(MissionActionFactory) { builder.BindInterfacesTo<MissionActionFactory>(); }

}  // namespace game
