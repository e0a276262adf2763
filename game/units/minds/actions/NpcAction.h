#pragma once
#include "game/planner/BaseAction.h"

namespace game {

class IWeaponController;
class NpcController;
class NpcLocalBlackboard;

/// What a person of the game does. It knows whose body that is, and has that one's memory.
class NpcAction : public AbstractAction {
public:
    void RequestInterruption() override { _isInterrupted = true; }

protected:
    NpcController& Self() const;
    NpcLocalBlackboard& Blackboard() const;
    IWeaponController* Weapons() const;  // may be absent
    WorldState& Known() const;

    bool _isInterrupted = false;  // asked to stop; each start clears it
};

}  // namespace game
