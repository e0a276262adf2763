#pragma once
#include "game/units/minds/actions/NpcAction.h"

namespace game {

/// Complete as soon as it starts: it only serves to shape the plan.
class InstantAction : public NpcAction {
public:
    void RequestInterruption() override {}

protected:
    void OnStart(const WorldState&) override {}
    ActionProgressState OnRun() override { return ActionProgressState::Complete; }
    void OnFinish() override {}
};

}  // namespace game
