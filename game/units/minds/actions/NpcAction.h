#pragma once
#include "game/planner/BaseAction.h"

namespace game {

class IWeaponController;
class NpcController;
class NpcLocalBlackboard;

/// An action of an NPC. It has access to the NPC's body and memory.
class NpcAction : public AbstractAction {
public:
    void RequestInterruption() override { _isInterrupted = true; }

protected:
    NpcController& Self() const;
    NpcLocalBlackboard& Blackboard() const;
    IWeaponController* Weapons() const;  // may be absent
    WorldState& Known() const;

    bool _isInterrupted = false;  // asked to stop; reset on each start
};

}  // namespace game
