#include "game/Units/Player/BattleStateObservers.h"

#include <algorithm>

#include "engine/loop/Waits.h"
#include "game/DefaultUtils/Coroutines/CoroutineRunnerRoot.h"
#include "game/Units/CoreUnit/Attributes/IUnitAttributesState.h"
#include "game/Units/CoreUnit/IUnit.h"
#include "game/Units/CoreUnit/State/IUnitState.h"
#include "game/Units/NPC/INpcProvider.h"
#include "game/Units/NPC/NpcController.h"

namespace game {

DESCRIBE(PlayerBattleStateObserver, updateTickRate)

void PlayerBattleStateObserver::Construct(INpcProvider* unitsProvider) {
    _unitsProvider = unitsProvider;
    _coroutineContainer = CoroutineRunnerRoot::Instance().GetContainer();
}
void PlayerBattleStateObserver::OnStart() {
    if (_coroutineContainer != nullptr) _coroutineContainer->Start(Observe());
}
void PlayerBattleStateObserver::OnDestroyed() {
    if (_coroutineContainer != nullptr) std::exchange(_coroutineContainer, nullptr)->Recycle();
}

Routine PlayerBattleStateObserver::Observe() {
    for (;;) {
        UpdateBattleState();
        co_await Seconds{updateTickRate};
    }
}

void PlayerBattleStateObserver::UpdateBattleState() {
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

}  // namespace game
