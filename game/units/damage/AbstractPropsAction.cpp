#include "game/units/damage/AbstractPropsAction.h"

namespace game {

DESCRIBE(HealthAction, triggerHealthValue, action)
DESCRIBE(BlockFatalDamagePropsDamageHandler, _healthAfterBlockAmount)

void HealthAction::TryInvoke(float newValue, float previousValue) const {
    if (newValue <= triggerHealthValue && triggerHealthValue <= previousValue) action->Invoke();
}

void PropsActionUtility::InvokeAll(const PropsActionSet& actions) {
    for (const Ref<AbstractPropsAction>& action : actions) action->Invoke();
}
void PropsActionUtility::RestoreAll(const PropsActionSet& actions) {
    for (const Ref<AbstractPropsAction>& action : actions) {
        if (action) action->Restore();
    }
}
void PropsActionUtility::TryInvokeAll(std::span<const HealthAction> actions, float previousValue, float currentValue) {
    for (const HealthAction& action : actions) action.TryInvoke(currentValue, previousValue);
}

float BlockFatalDamagePropsDamageHandler::GetDamage(float currentHealth, float damage) {
    if (_isBlockedOnce || damage < currentHealth) return damage;
    _isBlockedOnce = true;
    return currentHealth - _healthAfterBlockAmount;
}

}  // namespace game
