/*
 * Carries out mission actions, each written as a plain function that takes its config, the
 * mission's context and the services it needs. MissionAction wraps such a function in an
 * IMissionAction, and s_kinds registers the wrappers by config type during static initialization.
 * At run time the factory puts the point provider and mission name into a context, and the
 * registry makes the action that fits the config. Invoke() then calls the function and, if it
 * returns a task, waits for that task.
 */
#include <memory>
#include <tuple>
#include <type_traits>

#include "engine/base/Errors.h"
#include "engine/container/Implements.h"
#include "engine/loop/Waits.h"
#include "game/activities/encounters/IEncountersService.h"
#include "game/activities/missions/actions/IMissionAction.h"
#include "game/activities/missions/actions/MissionActionConfigs.h"
#include "game/city/crowd/CityCrowdStopAreaStorage.h"
#include "game/city/traffic/ICarTrafficService.h"
#include "game/city/traffic/lights/ITrafficLightService.h"
#include "game/common/Binding.h"
#include "game/common/settings/IPlayerUnitCheats.h"
#include "game/ui/binding/IWindowProvider.h"
#include "game/ui/health/HealthBarSetPopupViewModel.h"
#include "game/ui/map/MapViewModels.h"
#include "game/ui/popups/cash/CashPopupViewModels.h"
#include "game/units/IUnit.h"
#include "game/units/UnitUtils.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/minds/sensors/ICrimeRepository.h"
#include "game/units/minds/sensors/ICrimeStarsSystem.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"
#include "game/world/sky/IEnvironmentEffectService.h"

namespace game {

// Each list repeats the fields declared in the config's struct, so a new field has to be added in
// both places.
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

using Mission = MissionActionContext;

void AllowCrimeRegistrationAction(const AllowCrimeRegistrationConfig&, const Mission& mission,
                                  ICrimeRepositoryService* crimeRepositoryService) {
    // This has to be the same name that BlockCrimeRegistrationAction passed, so both actions must
    // belong to the same mission.
    crimeRepositoryService->UnblockCrimeRegistration(mission.MissionName);
}
void BlockCrimeRegistrationAction(const BlockCrimeRegistrationConfig& config, const Mission& mission,
                                  ICrimeRepositoryService* crimeRepositoryService, ICrimeRepository* crimeRepository,
                                  ICrimeStarsSystem* crimeStarsSystem) {
    // Blocking comes before the clearing below, so that the records are wiped when registration is
    // already blocked.
    crimeRepositoryService->BlockCrimeRegistration(mission.MissionName);
    if (!config.ResetCrime) return;
    // The recorded crimes and the stars are held by separate services, so resetting one doesn't
    // replace resetting the other.
    crimeRepository->Clear();
    crimeStarsSystem->Reset();
}

Task<> AllowSpawnEncounterAction(const AllowSpawnEncounterConfig&, const Mission& mission,
                                 IEncountersService* encountersService) {
    // The mission's own block is lifted before the spawn process is asked to start. The service's
    // task is returned, so the action lasts until that start has finished.
    encountersService->UnblockSpawn(mission.MissionName);
    return encountersService->StartSpawnProcess();
}
Task<> BlockSpawnEncounterAction(const BlockSpawnEncounterConfig&, const Mission& mission,
                                 IEncountersService* encountersService) {
    // The block is set before the process is stopped, so it is already in place while the stop is
    // being awaited.
    encountersService->BlockSpawn(mission.MissionName);
    return encountersService->StopSpawnProcess();
}

void BlockSpawnCarsAction(const BlockSpawnCarsConfig& config, const Mission& mission,
                          ICarTrafficService* carTrafficService, ITrafficLightService* trafficLightService) {
    // The lookup comes first: MissionPointProvider throws for an unknown id, and then neither the
    // traffic nor the lights have been changed. The context must have a PointProvider, as it is
    // used without a check.
    const MissionPointConfig& center = mission.PointProvider->Get(config.BlockSpawnCarsMissionPoint);
    carTrafficService->AddStopArea(center.Position(), config.BlockSpawnCarsRadius);
    if (config.ForceRedTrafficLights) trafficLightService->SetAllSignals(TrafficLightState::Stop);
}
void UnblockSpawnCarsAction(const UnblockSpawnCarsConfig& config, const Mission&, ICarTrafficService* carTrafficService,
                            ITrafficLightService* trafficLightService) {
    // The call gets nothing that would tell this mission's areas from others, which is why the
    // mission's context isn't used.
    carTrafficService->ClearStopAreas();
    // The counterpart of SetAllSignals() in BlockSpawnCarsAction, run only if the config asks for
    // it.
    if (config.RestoreRedTrafficLights) trafficLightService->SynchronizeLights();
}

void CreateStopNpcSphereAction(const CreateStopNpcSphereConfig& config, const Mission& mission,
                               ICityCrowdStopAreaStorage* stopAreaStorage) {
    const MissionPointConfig& center = mission.PointProvider->Get(config.CenterPosition);
    // The config's tag goes into the area itself, as RemoveStopNpcSphereAction has nothing but the
    // tag to find it by.
    stopAreaStorage->AddStopArea(
        std::make_shared<SphereCrowdStopArea>(config.SphereTag, center.Position(), config.Radius));
}
void RemoveStopNpcSphereAction(const RemoveStopNpcSphereConfig& config, const Mission&,
                               ICityCrowdStopAreaStorage* stopAreaStorage) {
    stopAreaStorage->RemoveStopArea(config.SphereTag);
}

void EnablePlayerGodModeAction(const EnablePlayerGodMode&, const Mission&, IPlayerUnitCheats* playerUnitCheats) {
    // A plain flag without the mission's name: the last action to run decides, and enabling twice
    // needs only one disabling.
    playerUnitCheats->SetIsGodModeActive(true);
}
void DisablePlayerGodModeAction(const DisablePlayerGodMode&, const Mission&, IPlayerUnitCheats* playerUnitCheats) {
    playerUnitCheats->SetIsGodModeActive(false);
}

// A coroutine of its own, so that ForceExitCarAction can stay an ordinary function that does its
// work at once and returns only the wait.
Task<> NextFrameComes() { co_await NextUpdate{}; }
Task<> ForceExitCarAction(const ForceExitCarActionConfig&, const Mission&, IPlayerProvider* playerProvider) {
    IUnitState* state = playerProvider->Player()->State();
    // A player on foot is left alone, but the action still waits for the next update in that case.
    if (state->InVehicle()) state->Attributes()->TryApply(UnitAttributesUtility::LeaveVehicle);
    return NextFrameComes();
}
Task<> OverridePlayerFirstTimeSpawnAction(const OverridePlayerFirstTimeSpawnConfig& config, const Mission& mission,
                                          IPlayerProvider* playerProvider) {
    const MissionPointConfig& point = mission.PointProvider->Get(config.SpawnPoint);
    // Despite the name, no spawn setting is changed: the player who already exists is moved to the
    // point, and the action ends when the teleport does.
    return UnitUtils::TeleportToAsync(playerProvider->Player(), point.Position(), point.Rotation());
}

void HideBaseUIRegistrationAction(const HideBaseUIConfig&, const Mission&, IWindowProvider* windowProvider) {
    windowProvider->GetPopup<CityCashPopupViewModel>()->Hide().Execute(nullptr);
    windowProvider->GetPopup<HealthBarSetPopupViewModel>()->Hide().Execute(nullptr);
    windowProvider->GetPopup<MinimapViewModel>()->Hide().Execute(nullptr);
}
void ShowBaseUIRegistrationAction(const ShowBaseUIConfig&, const Mission&, IWindowProvider* windowProvider) {
    // While the game menu screen is enabled nothing is shown, and the action still counts as done.
    // HideBaseUIRegistrationAction has no such condition.
    if (windowProvider->GetScreen<GameMenuViewModel>()->IsEnabled()) return;
    windowProvider->GetPopup<HealthBarSetPopupViewModel>()->TryShow().Execute(nullptr);
    windowProvider->GetPopup<MinimapViewModel>()->TryShow().Execute(nullptr);
}

void StartEnvironmentEffectAction(const StartEnvironmentEffectConfig& config, const Mission&,
                                  IEnvironmentEffectService* environmentEffectService) {
    environmentEffectService->StartEffect(config.EffectId);
}
void StopEnvironmentEffectAction(const StopEnvironmentEffectConfig&, const Mission&,
                                 IEnvironmentEffectService* environmentEffectService) {
    // No id is passed, so the config that stops an effect doesn't have to repeat the EffectId that
    // started it.
    environmentEffectService->StopEffect();
}

/// An action that calls one of the functions above. Their further parameters are services.
template <auto Function> class MissionAction;
// The parameter types are deduced from the function pointer. For &BlockSpawnCarsAction, Result is
// void, Config is BlockSpawnCarsConfig and Services are ICarTrafficService and
// ITrafficLightService. The primary template is only declared, so a function of any other shape
// doesn't compile.
template <class Result, class Config, class... Services,
          Result (*Function)(const Config&, const Mission&, Services*...)>
class MissionAction<Function> final : public Implements<IMissionAction> {
public:
    MissionAction(const Config& config, const Mission& mission, Services*... services)
        : _config(config), _mission(mission), _services(services...) {}
    // The coroutine reads the members through this, so the action has to be alive whenever its
    // body runs.
    Task<> Invoke() override {
        // A void function is finished when it returns, while any other result is taken to be
        // awaitable. Both branches contain a coroutine keyword, so Invoke() is a coroutine either
        // way.
        if constexpr (std::is_void_v<Result>) {
            Call();
            co_return;
        } else {
            co_await Call();
        }
    }

private:
    Result Call() const {
        // Unpacks the stored services into separate arguments, in the order in which the function
        // declares them.
        return std::apply([this](Services*... services) { return Function(_config, _mission, services...); },
                          _services);
    }

    // Only a reference: the config has to outlive the action.
    const Config& _config;
    // A copy, because the factory's context is a local variable that is gone once Create()
    // returns.
    const Mission _mission;
    const std::tuple<Services*...> _services;

public:
    using Kind = MissionActions::Kind<Config, MissionAction>;
};
// Registers all listed functions when one object of this type is constructed.
template <auto... Functions> struct MissionActionKinds {
    // Each Kind is a temporary that is destroyed at once, so it is constructing it that matters.
    // The cast to void discards the value and keeps the fold on the built-in comma operator, which
    // runs from left to right.
    MissionActionKinds() { (static_cast<void>(typename MissionAction<Functions>::Kind()), ...); }
};
// A new action function has to be added to this list. Otherwise its config has no registered kind,
// and the factory throws for it.
const MissionActionKinds<&AllowCrimeRegistrationAction, &BlockCrimeRegistrationAction, &AllowSpawnEncounterAction,
                         &BlockSpawnEncounterAction, &BlockSpawnCarsAction, &UnblockSpawnCarsAction,
                         &CreateStopNpcSphereAction, &RemoveStopNpcSphereAction, &EnablePlayerGodModeAction,
                         &DisablePlayerGodModeAction, &ForceExitCarAction, &OverridePlayerFirstTimeSpawnAction,
                         &HideBaseUIRegistrationAction, &ShowBaseUIRegistrationAction, &StartEnvironmentEffectAction,
                         &StopEnvironmentEffectAction>
    s_kinds;

class MissionActionFactory final : public Implements<IMissionActionFactory> {
public:
    explicit MissionActionFactory(IObjectResolver* services) : _services(services) {}
    std::shared_ptr<IMissionAction> Create(const IMissionActionConfig* missionConfig,
                                           IMissionPointProvider* pointProvider, std::string missionName) override {
        // The name is a by-value parameter that isn't needed afterwards, so it is moved.
        const MissionActionContext context{pointProvider, std::move(missionName)};
        std::shared_ptr<IMissionAction> action =
            missionConfig == nullptr ? nullptr : MissionActions::Make(*_services, *missionConfig, context);
        // A null config and a config whose kind has no action end in the same error, so callers
        // never receive nullptr.
        if (action == nullptr) throw ArgumentOutOfRangeError("There is no action of this kind", "missionConfig");
        return action;
    }

private:
    // Not owned; actions get their services from here when they are made.
    IObjectResolver* _services;
};

}  // namespace

// The class is local to this source file, so the rest of the program reaches it through
// IMissionActionFactory.
BINDING(MissionActionFactory) { builder.BindInterfacesTo<MissionActionFactory>(); }

}  // namespace game
