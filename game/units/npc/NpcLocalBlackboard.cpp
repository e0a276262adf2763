#include "game/units/npc/NpcLocalBlackboard.h"

#include "game/units/IUnit.h"
#include "game/units/minds/configurations/UnitAgentConfig.h"
#include "game/vehicles/IVehicle.h"

namespace game {

DESCRIBE_DERIVED(NpcLocalBlackboard, UnitComponent)

void NpcLocalBlackboard::Initialize(const UnitAgentConfig* agentConfig, const NpcParametersConfig* parametersConfig) {
    Reset();
    AgentConfig = agentConfig;
    ParametersConfig = parametersConfig;
    Role = parametersConfig->role;
    Courage = parametersConfig->courage;
}

void NpcLocalBlackboard::Reset() {
    ControlArea.Reset();
    Opponent = nullptr;
    Leader.SetValue(nullptr);
    LeftVehicle = nullptr;
    Partner = nullptr;
    AtVehicleTime = -1;
    RoadBlock = nullptr;
    Awaited = nullptr;
}

float NpcLocalBlackboard::EnemyDetectDistance() const { return AgentConfig->EnemyDetectDistance(); }
float NpcLocalBlackboard::LeaderDetectDistance() const { return AgentConfig->LeaderDetectDistance(); }

}  // namespace game
