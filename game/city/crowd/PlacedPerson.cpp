#include "game/city/crowd/PlacedPerson.h"

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/city/population/IDynamicObjectsService.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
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
        while (person && person->IsActive()) {
            if (person->State()->IsDead()) co_return;
            co_await Seconds{Period};
        }
    } while (delivery->IsDue());  // the player has only gone away for a while
}

IUnit* PlacedPerson::TrySpawn() const {
    constexpr float Near = 60;  // m: the range of the crowd
    const IUnit* player = _playerProvider->Player();
    auto* crowd =
        dynamic_cast<NpcDynamicObjectGroup*>(_dynamicObjectsService->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
    if (player == nullptr || crowd == nullptr ||
        Distance(player->Body()->Position(), GetTransform().Position()) > Near) {
        return nullptr;
    }
    BaseNpcBlueprint blueprint;
    blueprint.SetUnit(Who)
        .SetPositionAndRotation(GetTransform().Position(), GetTransform().Rotation())
        .AddAction(std::make_shared<EnableNpcInitializeAction>(true))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    IUnit* person = _unitFactory->SpawnNpc(blueprint);
    return crowd->TryInsert(person) ? person : nullptr;
}

}  // namespace game
