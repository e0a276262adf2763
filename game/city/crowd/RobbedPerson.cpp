#include "game/city/crowd/RobbedPerson.h"

#include "engine/base/Geometry.h"
#include "engine/loop/Waits.h"
#include "engine/scene/Transform.h"
#include "game/city/population/DynamicObjectGroups.h"
#include "game/city/population/IDynamicObjectsService.h"
#include "game/common/grid/ISceneGrid.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/BaseNpcBlueprint.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/factory/NpcInitializeActions.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

DESCRIBE(RobbedPerson, Who)

void RobbedPerson::Construct(IUnitFactory* unitFactory, IDynamicObjectsService* dynamicObjectsService,
                             IPlayerProvider* playerProvider) {
    _unitFactory = unitFactory;
    _dynamicObjectsService = dynamicObjectsService;
    _playerProvider = playerProvider;
}

void RobbedPerson::OnStart() {
    if (_unitFactory != nullptr) StartRoutine(Come());
}

Routine RobbedPerson::Come() {
    constexpr float Period = 0.3f, ComesWithin = 60;  // s, m from the player: the range of the crowd
    const auto isNear = [this] {
        const IUnit* player = _playerProvider->Player();
        return player != nullptr && Distance(player->Body()->Position(), GetTransform().Position()) < ComesWithin;
    };
    while (!isNear()) co_await Seconds{Period};
    auto* crowd =
        dynamic_cast<NpcDynamicObjectGroup*>(_dynamicObjectsService->GetGroup(SceneGridUtility::NpcDynamicObjectGroup));
    if (crowd == nullptr) co_return;
    BaseNpcBlueprint blueprint;
    blueprint.SetUnit(Who)
        .SetPositionAndRotation(GetTransform().Position(), GetTransform().Rotation())
        .AddAction(std::make_shared<EnableNpcInitializeAction>(true))
        .AddAction(std::make_shared<SetActiveNpcInitializeAction>(true));
    crowd->TryInsert(_unitFactory->SpawnNpc(blueprint));
}

}  // namespace game
