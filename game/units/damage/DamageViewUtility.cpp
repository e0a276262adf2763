#include "game/units/damage/DamageViewUtility.h"

#include <utility>

#include "game/units/damage/DamageObject.h"

namespace game {

DESCRIBE(DamageViewUtility)

void DamageViewUtility::SetAttack(const DamageObject* lastAttack) {
    if (_lastAttack != nullptr) _lastAttack->Recycle();
    _lastAttack = DamageObject::Instantiate(lastAttack);
}
void DamageViewUtility::OnDestroyed() {
    if (DamageObject* last = std::exchange(_lastAttack, nullptr)) last->Recycle();
}

}  // namespace game
