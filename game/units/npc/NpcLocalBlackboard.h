#pragma once
#include "engine/base/ReactiveProperty.h"
#include "game/units/UnitComponent.h"
#include "game/units/npc/NpcControlAreaState.h"
#include "game/units/npc/configurations/NpcParametersConfig.h"

namespace game {

class IVehicle;
struct UnitAgentConfig;

/// What an NPC's senses and actions know in common.
class NpcLocalBlackboard : public UnitComponent {
public:
    void Initialize(const UnitAgentConfig* agentConfig, const NpcParametersConfig* parametersConfig);
    void Reset();
    float EnemyDetectDistance() const;   // m
    float LeaderDetectDistance() const;  // m

    NpcControlAreaState ControlArea;
    const UnitAgentConfig* AgentConfig = nullptr;
    const NpcParametersConfig* ParametersConfig = nullptr;
    CourageLevel Courage = CourageLevel::Unset;
    NpcRole Role = NpcRole::Neutral;
    Vector3 PositionOfBestResource{0};
    Ref<IUnit> Opponent;
    ReactiveProperty<Ref<IUnit>> Leader;
    Ref<IVehicle> LeftVehicle;  // that it has got out of for a while …
    Ref<IUnit> Partner;         // … and who shares it
    float AtVehicleTime = -1;   // game time when it last stood at that car's door, ready to get in

private:
    DESCRIBED(NpcLocalBlackboard)
};

}  // namespace game
