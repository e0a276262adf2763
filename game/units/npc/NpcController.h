#pragma once
#include <memory>

#include "engine/base/Owned.h"
#include "game/common/scene/ISimplifyCalculationHandler.h"
#include "game/planner/AgentRuntimeDataProvider.h"
#include "game/units/UnitComponent.h"
#include "game/units/npc/NpcRole.h"

namespace game {

class AgentFactory;
class INpcMovement;
class INpcProvider;
class NpcLocalBlackboard;
class UnitAgent;
class UnitAgentStorage;
struct UnitAgentConfig;

/// What turns a unit into an NPC: its mind, senses and movement.
class NpcController : public UnitComponent, public ISimplifyCalculationHandler {
public:
    static constexpr bool Injected = false;  // the unit factory passes the services
    NpcController();
    ~NpcController() override;
    void Construct(UnitAgentStorage* agentStorage, INpcProvider* provider);

    INpcMovement& Movement();
    NpcLocalBlackboard* LocalBlackboard() const;
    NpcRole Role() const;
    void ChangeRole(NpcRole role);
    bool EnableAI() const { return _enableAI; }
    void SetEnableAI(bool enable);
    void TakingHit();  // lets others know

    /// Gives it this behaviour; its mind is made the first time.
    void SetBehaviour(AgentFactory& factory, const UnitAgentConfig& config);
    UnitAgent* GetAgent() const { return _agent.get(); }  // nullptr: none yet
    void UpdateLogic(bool isSensorUpdate);
    void SetSimplificationLevel(int level) override;
    int GetSkipFramesAmount() const { return _skipFramesAmountForSimplification; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    bool CanUpdateAfterSimplification();

    Ref<NpcLocalBlackboard> localBlackboard;
    INpcProvider* _unitsProvider = nullptr;
    UnitAgentStorage* _agentStorage = nullptr;
    std::unique_ptr<INpcMovement> _movement;
    AgentRuntimeDataProvider _agentRuntimeDataProvider;
    Owned<UnitAgent> _agent;
    bool _enableAI = false;
    int _skippedFrames = 0;
    int _skipFramesAmountForSimplification = 0;

    DESCRIBED(NpcController)
};

}  // namespace game
