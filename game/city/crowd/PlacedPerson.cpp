#include "game/city/crowd/PlacedPerson.h"

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/city/crowd/CrowdUtility.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/npc/Delivery.h"
#include "game/units/npc/NpcController.h"
#include "game/units/npc/NpcLocalBlackboard.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {

DESCRIBE(PlacedPerson, Who)

void PlacedPerson::Construct(IUnitFactory* unitFactory, IDynamicObjectsService* dynamicObjectsService,
                             IPlayerProvider* playerProvider) {
    _unitFactory = unitFactory;
    _dynamicObjectsService = dynamicObjectsService;
    _playerProvider = playerProvider;
}

namespace {

/// Once he has left, the next person in the crowd may be made from the same unit.
bool IsWaitingFor(const Delivery& delivery, const Ref<IUnit>& person) {
    return person && person->IsActive() && person->NpcController()->LocalBlackboard()->Awaited == &delivery;
}

}  // namespace

void PlacedPerson::OnStart() {
    if (_unitFactory != nullptr) StartRoutine(Come());
}

Routine PlacedPerson::Come() {
    constexpr float Period = 0.3f;  // s
    auto* delivery = Object().Get<Delivery>();
    do {
        Ref<IUnit> person = TrySpawn();
        for (; person == nullptr; person = TrySpawn()) co_await Seconds{Period};
        if (delivery == nullptr) co_return;
        person->NpcController()->LocalBlackboard()->Awaited = delivery;
        while (IsWaitingFor(*delivery, person)) {
            if (person->State()->IsDead()) co_return;
            co_await Seconds{Period};
        }
    } while (delivery->IsDue());  // the player has only gone away for a while
}

IUnit* PlacedPerson::TrySpawn() const {
    constexpr float Near = 60;  // m: the range of the crowd
    const IUnit* player = _playerProvider->Player();
    const Transform& place = GetTransform();
    if (player == nullptr || Distance(player->Body()->Position(), place.Position()) > Near) return nullptr;
    return CrowdUtility::Bring(Who, place.Position(), place.Rotation(), *_unitFactory, *_dynamicObjectsService);
}

}  // namespace game
