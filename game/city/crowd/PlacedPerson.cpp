#include "game/city/crowd/PlacedPerson.h"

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

DESCRIBE(PlacedPerson, Who)

void PlacedPerson::Construct(IUnitFactory* unitFactory, IDynamicObjectsService* dynamicObjectsService,
                             IPlayerProvider* playerProvider) {
    _unitFactory = unitFactory;
    _dynamicObjectsService = dynamicObjectsService;
    _playerProvider = playerProvider;
}

const IUnit* PlacedPerson::Player() const { return _playerProvider->Player(); }

void PlacedPerson::OnStart() {
    if (_unitFactory != nullptr) StartRoutine(Come());
}

Routine PlacedPerson::Come() {
    constexpr float Period = 0.3f, ComesWithin = 60;  // s, m from the player: the range of the crowd
    const auto isNear = [this] {
        return Player() != nullptr && Distance(Player()->Body()->Position(), GetTransform().Position()) < ComesWithin;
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
    const Ref<IUnit> person = _unitFactory->SpawnNpc(blueprint);
    if (crowd->TryInsert(person.Get())) co_await Act(person);
}
Routine PlacedPerson::Act(Ref<IUnit> /*person*/) { co_return; }

}  // namespace game
