#pragma once
#include "engine/base/Vector.h"
#include "game/units/minds/actions/NpcAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

struct GiveViewActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    DESCRIBED(GiveViewActionConfig)
};
/// Somebody standing between the camera and the player steps to the player's side.
class GiveViewAction final : public BaseAction<GiveViewActionConfig, NpcAction> {
public:
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override;

    Vector3 _place{0};
    float _givesUpAt = 0;  // game time
};

}  // namespace game
