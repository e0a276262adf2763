#pragma once
#include "game/planner/BaseAction.h"

namespace game {

/// Done as soon as it begins: it only shapes the plan.
class InstantAction : public AbstractAction {
public:
    void RequestInterruption() override {}

protected:
    void OnStart(const WorldState&) override {}
    ActionProgressState OnRun() override { return ActionProgressState::Complete; }
    void OnFinish() override {}
};

}  // namespace game
