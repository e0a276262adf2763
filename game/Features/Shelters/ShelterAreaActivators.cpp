#include "game/Features/Shelters/ShelterAreaActivators.h"

#include "game/Other/DestroyableProps.h"

namespace game {

DESCRIBE(AlwaysActiveShelterActivator)
DESCRIBE(DestroyablePropsShelterActivator, DestroyableProps)

bool DestroyablePropsShelterActivator::IsActive() const { return !DestroyableProps->IsDestroyed(); }

void DestroyablePropsShelterActivator::OnCreated() {
    DestroyableProps->OnChangeDestroyedState().Add({this, &DestroyablePropsShelterActivator::OnChangeDestroyedState});
}
void DestroyablePropsShelterActivator::OnDestroyed() {
    if (!DestroyableProps) return;
    DestroyableProps->OnChangeDestroyedState().Remove(
        {this, &DestroyablePropsShelterActivator::OnChangeDestroyedState});
}

}  // namespace game
