/*
 * Shows or hides props and pickups by the level of their cell in the base grid, which even the
 * moving pickups use. Static observers store a position, and the grid reads that instead of the
 * transform, so it has to be taken before registering or updating the cell. Levels then arrive
 * through OnSetLod(), where an object is shown up to and including disableAfterLod.
 */
#include "game/world/detail/StaticCustomLodObservers.h"

#include "engine/base/Geometry.h"
#include "engine/scene/SceneObject.h"
#include "game/units/damage/DestroyableProps.h"
#include "game/units/loot/Throwable.h"
#include "game/units/shelters/ShelterController.h"
#include "game/world/detail/CustomLodManager.h"

namespace game {

DESCRIBE_DERIVED(StaticCustomLodObserver, AbstractCustomLodObserver)
DESCRIBE_DERIVED(StaticObjectLodObserver, StaticCustomLodObserver, objectToDisable, disableAfterLod)
DESCRIBE_DERIVED(DestroyableObjectLodObserver, StaticCustomLodObserver, disableAfterLod)
DESCRIBE_DERIVED(StaticCollectableObjectLodObserver, StaticCustomLodObserver, throwable, objectToDisable,
                 disableAfterLod)
DESCRIBE_DERIVED(CollectableObjectLodObserver, MovingCustomLodObserver, objectToDisable, disableAfterLod)
DESCRIBE_DERIVED(StaticShelterLodObserver, StaticCustomLodObserver, shelter, disableAfterLod)

ICustomLodGrid* StaticCustomLodObserver::GetGrid(const CustomLodManager& manager) const { return manager.BaseGrid(); }
void StaticCustomLodObserver::TakePosition() { _position = GetTransform().Position(); }
void StaticCustomLodObserver::UpdatePositionAndCell() {
    Object().SetActive(true);  // outside the grid it just stays on
    TakePosition();
    // Comes last, so that a level received from the new cell can still hide the object.
    UpdateCell();
}

void StaticObjectLodObserver::OnEnabled() {
    if (IsAddressExist()) return;  // the grid itself has just switched it on
    TakePosition();
    TryRegisterToGrid();
}
void StaticObjectLodObserver::OnSetLod(int newLod, int) { objectToDisable->SetActive(newLod <= disableAfterLod); }

void DestroyableObjectLodObserver::OnSetLod(int newLod, int) {
    const auto* prop = Object().Get<DestroyableProps>();
    // A destroyed prop is left untouched, so coming nearer can't bring it back. An object without
    // DestroyableProps simply follows the level.
    if (prop == nullptr || !prop->IsDestroyed()) Object().SetActive(newLod <= disableAfterLod);
}

void StaticCollectableObjectLodObserver::OnEnabled() {
    TakePosition();
    UpdateCell();
}
void StaticCollectableObjectLodObserver::OnUpdate() {
    constexpr float Step = 1;  // m
    // OnEnabled() is reused to take the new position and find its cell. Moves of up to a metre are
    // ignored.
    if (IsAddressExist() && Distance(Position(), GetTransform().Position()) > Step) OnEnabled();
}
void StaticCollectableObjectLodObserver::OnSetLod(int newLod, int) { Show(newLod <= disableAfterLod); }
void StaticCollectableObjectLodObserver::Show(bool isShown) {
    objectToDisable->SetActive(isShown);
    // The throwable is optional; without one only the visibility changes.
    if (!throwable) return;
    isShown ? throwable->ResumeThrow() : throwable->PauseThrow();
}

ICustomLodGrid* CollectableObjectLodObserver::GetGrid(const CustomLodManager& manager) const {
    return manager.BaseGrid();
}
void CollectableObjectLodObserver::OnUpdate() {
    // An unregistered pickup is not followed, so moving doesn't put it back in the grid.
    if (IsAddressExist()) FollowPosition();
}
void CollectableObjectLodObserver::OnSetLod(int newLod, int) { objectToDisable->SetActive(newLod <= disableAfterLod); }
// No more levels arrive after leaving the grid, so a hidden pickup would otherwise stay hidden.
void CollectableObjectLodObserver::OnUnregisterFromGrid() { objectToDisable->SetActive(true); }

void StaticShelterLodObserver::OnAwake() {
    // The base stores the position that registration needs.
    StaticCustomLodObserver::OnAwake();
    TryRegisterToGrid();
}

}  // namespace game
