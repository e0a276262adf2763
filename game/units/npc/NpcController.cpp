#include "game/units/npc/NpcController.h"

#include <array>
#include <string>

#include "engine/base/Errors.h"
#include "engine/scene/SceneObject.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/minds/AgentFactory.h"
#include "game/units/minds/UnitAgent.h"
#include "game/units/minds/UnitAgentPriorityProvider.h"
#include "game/units/minds/UnitAgentStorage.h"
#include "game/units/minds/configurations/UnitAgentConfig.h"
#include "game/units/minds/sensors/UnitLocalSensor.h"
#include "game/units/movement/IUnitMovement.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NavMeshMovement.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/shooting/IWeaponController.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE_DERIVED(NpcController, UnitComponent, localBlackboard)

NpcController::NpcController() = default;
NpcController::~NpcController() = default;

void NpcController::Construct(UnitAgentStorage* agentStorage, INpcProvider* provider) {
    _agentStorage = agentStorage;
    _unitsProvider = provider;
    _agentRuntimeDataProvider.Set("enemyController", this);
    _agentRuntimeDataProvider.Set("enemyWeaponController", Object().Get<IWeaponController>());
    _agentRuntimeDataProvider.Set("enemyBlackboard", LocalBlackboard());
    _agentRuntimeDataProvider.Set("unitAgentPriorityProvider", Object().Get<IUnitAgentPriorityProvider>());
}

INpcMovement& NpcController::Movement() {
    if (_movement == nullptr) _movement = std::make_unique<NavMeshMovement>(Unit());
    return *_movement;
}
NpcLocalBlackboard* NpcController::LocalBlackboard() const {
    return localBlackboard != nullptr ? localBlackboard.Get() : Object().Get<NpcLocalBlackboard>();
}
NpcRole NpcController::Role() const { return LocalBlackboard()->Role; }
void NpcController::ChangeRole(NpcRole role) { LocalBlackboard()->Role = role; }

void NpcController::SetEnableAI(bool enable) {
    _enableAI = enable;
    if (_agent != nullptr) _agent->SetActive(enable);
}
void NpcController::TakingHit() {
    if (_unitsProvider != nullptr) _unitsProvider->AddTakingDamageNpc(this);
}

void NpcController::SetBehaviour(AgentFactory& factory, const UnitAgentConfig& config) {
    LocalBlackboard()->Initialize(&config, config.Parameters);
    if (auto* priority = Object().Get<UnitAgentPriorityProvider>()) priority->SetSimplificationLevel(0);
    if (_agent != nullptr) {
        factory.Update(*_agent, config);
        return;
    }
    _agent = factory.Build(config, &_agentRuntimeDataProvider);
    _agentStorage->Add(_agent.get(), false);
    if (auto* senses = Object().Get<UnitAgentSensorStorage>()) {
        for (BaseUnitLocalSensor* sensor : senses->Sensors()) _agent->AddSensor(sensor);
    }
}

void NpcController::UpdateLogic(bool isSensorUpdate) {
    if (!_enableAI) {
        Unit()->Movement()->StopMove();
        return;
    }
    if (CanUpdateAfterSimplification() && _agent != nullptr) _agent->Update(isSensorUpdate);
}

bool NpcController::CanUpdateAfterSimplification() {
    const bool canUpdate = _skippedFrames >= _skipFramesAmountForSimplification;
    _skippedFrames = canUpdate ? 0 : _skippedFrames + 1;
    return canUpdate;
}

void NpcController::SetSimplificationLevel(int level) {
    constexpr std::array SkippedFrames{0, 1, 3, 9, 31};
    const IUnitState* state = Unit()->State();
    if (state != nullptr && state->Attributes()->Has(UnitAttributesUtility::Challenge)) level = 0;
    if (auto* priority = Object().Get<UnitAgentPriorityProvider>()) priority->SetSimplificationLevel(level);
    if (level < 0 || level >= static_cast<int>(SkippedFrames.size())) {
        throw ArgumentOutOfRangeError("simplificationLevel: " + std::to_string(level));
    }
    _skipFramesAmountForSimplification = SkippedFrames[static_cast<std::size_t>(level)];
    _skippedFrames = 0;
}

void NpcController::OnEnabled() {
    if (_unitsProvider == nullptr) return;
    _unitsProvider->Activate(this);
    Movement().OnEnable();
}
void NpcController::OnDisabled() {
    if (_unitsProvider == nullptr) return;
    _unitsProvider->Disable(this);
    SetSimplificationLevel(0);
    Movement().OnDisable();
}
void NpcController::OnDestroyed() {
    if (_unitsProvider != nullptr) _unitsProvider->Forget(this);
    if (_agent != nullptr) _agentStorage->Remove(_agent.get());
}

}  // namespace game
