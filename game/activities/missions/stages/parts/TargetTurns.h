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

/// How a fight changes once its main target's health has dropped to a certain level.
struct TargetTurnConfig {
    float HealthLeft = 1;                         // share of full health, 0 to 1
    MessageMissionNarrativeConfig Words;          // his words at that moment; may be empty
    MessageMissionNarrativeConfig WordsWhenShot;  // instead of those, after a bullet; may be empty
    std::vector<NpcSpawnConfig> Men;              // those who come to help him
    bool SetWeapon = false;                       // he switches weapons
    game::WeaponId WeaponId;                      // missing: bare hands

    DESCRIBED(TargetTurnConfig)
};

/// The turning points of a fight. Each happens only once.
class TargetTurns {
public:
    using Spawn = Delegate<void(const NpcSpawnConfig&)>;

    /// The turns must be in order.
    TargetTurns(const std::vector<TargetTurnConfig>& turns, IMissionMessagePresenter* messages, Spawn spawn)
        : _turns(turns), _messages(*messages), _spawn(std::move(spawn)) {}

    /// Must be called regularly while he is alive.
    void Follow(IUnit& target);

private:
    void Take(const TargetTurnConfig& turn, IUnit& target);

    const std::vector<TargetTurnConfig>& _turns;
    IMissionMessagePresenter& _messages;
    Spawn _spawn;
    std::size_t _taken = 0;
};

}  // namespace game
