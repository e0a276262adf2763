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

/// A turn of a fight: what changes once its main enemy has only a certain share of its health left.
struct TargetTurnConfig {
    float HealthLeft = 1;                 // the remaining share, 0 to 1
    MessageMissionNarrativeConfig Words;  // what he says then; may be empty
    std::vector<NpcSpawnConfig> Men;      // men who come to help him
    bool SetWeapon = false;               // he takes another weapon
    game::WeaponId WeaponId;              // missing: his bare hands

    DESCRIBED(TargetTurnConfig)
};

/// The turns of a fight. Each of them happens once.
class TargetTurns {
public:
    using Spawn = Delegate<void(const NpcSpawnConfig&)>;

    /// Ordered by the time of the turns.
    TargetTurns(const std::vector<TargetTurnConfig>& turns, IMissionMessagePresenter* messages, Spawn spawn)
        : _turns(turns), _messages(*messages), _spawn(std::move(spawn)) {}

    /// To be called regularly while he is alive.
    void Follow(IUnit& target);

private:
    void Take(const TargetTurnConfig& turn, IUnit& target);

    const std::vector<TargetTurnConfig>& _turns;
    IMissionMessagePresenter& _messages;
    Spawn _spawn;
    std::size_t _taken = 0;
};

}  // namespace game
