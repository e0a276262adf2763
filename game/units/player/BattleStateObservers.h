#pragma once
#include "engine/base/Subscription.h"
#include "engine/loop/Routine.h"
#include "game/units/UnitComponent.h"

namespace game {

class ICoroutineContainer;
class AggroSensor;
class INpcProvider;

/// The hero is in battle while any enemy is after him.
class PlayerBattleStateObserver : public UnitComponent {
public:
    static constexpr bool Injected = false;  // the unit factory passes the services
    void Construct(INpcProvider* unitsProvider);

protected:
    void OnStart() override;
    void OnDestroyed() override;

private:
    Routine Observe();
    void UpdateBattleState();

    float updateTickRate = 0.2f;  // s
    INpcProvider* _unitsProvider = nullptr;
    ICoroutineContainer* _coroutineContainer = nullptr;
    DESCRIBED(PlayerBattleStateObserver)
};

/// An NPC is in battle while it is angry enough to attack, and puts its fists up.
class NpcBattleStateObserver : public UnitComponent {
protected:
    void OnStart() override;

private:
    void OnAggroChanged(bool isEnoughToAttack);

    Ref<AggroSensor> aggroSensor;
    Subscription _aggroChanges;
    DESCRIBED(NpcBattleStateObserver)
};

}  // namespace game
