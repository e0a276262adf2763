/*
 * Sets and clears the InBattle attribute of the hero and of NPCs. The hero's observer polls the
 * active enemies in a routine, while an NPC's observer listens to its aggro sensor. Both compare
 * with the present state first and touch the attribute only if it differs. Construct has to come
 * before OnStart, which starts nothing without a container.
 */
#include "game/units/player/BattleStateObservers.h"

#include <algorithm>

#include "engine/loop/Waits.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/units/IUnit.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/minds/sensors/EnemySensors.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/npc/NpcController.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(PlayerBattleStateObserver, updateTickRate)
DESCRIBE(NpcBattleStateObserver, aggroSensor)

void PlayerBattleStateObserver::Construct(INpcProvider* unitsProvider) {
    _unitsProvider = unitsProvider;
    _coroutineContainer = CoroutineRunnerRoot::Instance().GetContainer();
}
void PlayerBattleStateObserver::OnStart() {
    if (_coroutineContainer != nullptr) _coroutineContainer->Start(Observe());
}
void PlayerBattleStateObserver::OnDestroyed() {
    // Observe never ends by itself, so its container is given back here. The pointer is cleared
    // first, so a second call does nothing.
    if (_coroutineContainer != nullptr) std::exchange(_coroutineContainer, nullptr)->Recycle();
}

// Checks at once, then waits between checks: at 0.2 s, a battle starts or ends up to about that
// much late.
Routine PlayerBattleStateObserver::Observe() {
    for (;;) {
        UpdateBattleState();
        co_await Seconds{updateTickRate};
    }
}

void PlayerBattleStateObserver::UpdateBattleState() {
    // Neutral NPCs aren't in this list, so an angry citizen alone doesn't put the hero in battle.
    const std::span<NpcController* const> enemies = _unitsProvider->ActiveEnemy().Items();
    const bool isHunted = std::any_of(enemies.begin(), enemies.end(),
                                      [](const NpcController* enemy) { return enemy->Unit()->State()->HasArgo(); });
    if (isHunted == Unit()->State()->InBattle().Value()) return;
    IUnitAttributesState& attributes = *Unit()->State()->Attributes();
    if (isHunted) {
        attributes.TryApply(UnitAttributesUtility::InBattle);
    } else {
        attributes.TryRemove(UnitAttributesUtility::InBattle);
    }
}

void NpcBattleStateObserver::OnStart() {
    if (!aggroSensor) return;
    // Subscribes before reading the present value, so no change falls in between. Hearing the same
    // value twice does no harm.
    _aggroChanges = aggroSensor->OnAggroChanged().Subscribe({this, &NpcBattleStateObserver::OnAggroChanged});
    OnAggroChanged(aggroSensor->IsEnoughToAttack());  // it may already have been angry
}
// The sensor reports every update, not only changes.
void NpcBattleStateObserver::OnAggroChanged(bool isEnoughToAttack) {
    IUnitAttributesState& attributes = *Unit()->State()->Attributes();
    if (attributes.Has(UnitAttributesUtility::InBattle) == isEnoughToAttack) return;
    if (isEnoughToAttack) {
        attributes.TryApply(UnitAttributesUtility::InBattle);
    } else {
        attributes.TryRemove(UnitAttributesUtility::InBattle);
    }
}

}  // namespace game
