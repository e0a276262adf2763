#pragma once
#include "game/units/animator/AnimatorTriggerInfo.h"
#include "game/units/minds/actions/AtPlace.h"
#include "game/units/minds/actions/NpcAction.h"
#include "game/units/minds/configurations/BaseActionConfig.h"

namespace game {

class IVehicle;

struct ReceiveActionConfig : BaseActionConfig {
    PooledState Effects() const override;
    std::shared_ptr<IAction> CreateAction(const AgentActionServices& services) const override;

    AnimatorTriggerInfo catching, thanking;

    DESCRIBED(ReceiveActionConfig)
};
/// Waits at his place while the player is in the car with the goods, catches them and thanks him. Fast cars don't
/// frighten him away, but shots do.
class ReceiveAction final : public BaseAction<ReceiveActionConfig, AtPlace<NpcAction>> {
public:
    bool IsAvailable() const override;
    std::span<const PooledState> GetSettings(const ActionStackData& stackData) override;

private:
    void OnStart(const WorldState& settings) override;
    ActionProgressState OnRun() override;
    void OnFinish() override {}
    const IVehicle* Car() const;  // nullptr: nothing is coming
    void Catch(Vector3 from);

    enum class Phase { Waiting, Catching, Thanking } _phase = Phase::Waiting;
    Vector3 _window{0};  // of the car
    float _endTime = 0;  // of the phase; game time
};

}  // namespace game
