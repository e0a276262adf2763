#pragma once
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Type.h"
#include "game/activities/messages/MessageMissionNarrativeConfig.h"
#include "game/common/Ids.h"
#include "game/units/factory/UnitBlueprintConfig.h"

namespace game {
using namespace engine;

class IMissionMessagePresenter;
class IUnit;

/// What changes in a fight once he whom it is about has only so much health left.
struct TargetTurnConfig {
    float HealthLeft = 1;                 // the share of it, 0 to 1
    MessageMissionNarrativeConfig Words;  // what he says then; may be nothing
    std::vector<NpcSpawnConfig> Men;      // who comes to help him
    bool SetWeapon = false;               // he takes another weapon
    game::WeaponId WeaponId;              // missing: his bare hands

    DESCRIBED(TargetTurnConfig)
};

/// The turns of a fight, each of which comes once.
class TargetTurns {
public:
    using Spawn = Delegate<void(const NpcSpawnConfig&)>;

    /// The turn that comes first stands first.
    TargetTurns(const std::vector<TargetTurnConfig>& turns, IMissionMessagePresenter* messages, Spawn spawn)
        : _turns(turns), _messages(*messages), _spawn(std::move(spawn)) {}

    /// To be called again and again while he lives.
    void Follow(IUnit& target);

private:
    void Take(const TargetTurnConfig& turn, IUnit& target);

    const std::vector<TargetTurnConfig>& _turns;
    IMissionMessagePresenter& _messages;
    Spawn _spawn;
    std::size_t _taken = 0;
};

}  // namespace game
