#pragma once
#include "engine/base/ReactiveProperty.h"
#include "game/units/UnitComponent.h"
#include "game/units/npc/NpcControlAreaState.h"
#include "game/units/npc/configurations/NpcParametersConfig.h"

namespace game {

class Delivery;
class IVehicle;
struct UnitAgentConfig;

/// Knowledge shared by an NPC's senses and actions.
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
    Ref<IVehicle> LeftVehicle;  // the one it has got out of for a while …
    Ref<IUnit> Partner;         // … and the one it shares it with
    float AtVehicleTime = -1;   // game time when it was last at that car's door, ready to get in
    Ref<Transform> RoadBlock;   // which it clears away before it drives off …
    float ClearsRoadUntil = 0;  // … unless that takes too long; game time
    Ref<Delivery> Awaited;      // what the player should bring it

private:
    DESCRIBED(NpcLocalBlackboard)
};

}  // namespace game
