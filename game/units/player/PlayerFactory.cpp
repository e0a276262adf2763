#include "game/units/player/PlayerFactory.h"

#include <array>

#include "engine/base/Geometry.h"
#include "engine/scene/Transform.h"
#include "game/camera/ICameraManager.h"
#include "game/common/Binding.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/metagame/heroes/IHeroSquad.h"
#include "game/metagame/heroes/IHeroSquadConfiguration.h"
#include "game/units/IUnit.h"
#include "game/units/IUnitsDatabase.h"
#include "game/units/attributes/IUnitAttributesState.h"
#include "game/units/attributes/UnitAttribute.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/factory/IUnitFactory.h"
#include "game/units/inventory/IUnitInventoryService.h"
#include "game/units/npc/INpcProvider.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/state/IUnitState.h"

namespace game {

BINDING(PlayerFactory) { builder.BindInterfacesTo<PlayerFactory>(); }

PlayerFactory::PlayerFactory(IUnitFactory* unitFactory, IPlayerProvider* playerProvider, IUnitsDatabase* unitsDatabase,
                             IHeroSquadConfiguration* heroSquadConfiguration, INpcTargetsStorage* npcTargetsStorage,
                             IUnitInventoryService* unitInventoryService, ICameraManager* cameraManager)
    : _unitFactory(unitFactory),
      _playerProvider(playerProvider),
      _unitsDatabase(unitsDatabase),
      _heroSquadConfiguration(heroSquadConfiguration),
      _npcTargetsStorage(npcTargetsStorage),
      _unitInventoryService(unitInventoryService),
      _cameraManager(cameraManager) {}

IUnit* PlayerFactory::Player() const { return _playerProvider->Player(); }

void PlayerFactory::SpawnAt(IHeroSquadMember& squadMember, Vector3 position, Quaternion rotation) {
    const UnitPreset* preset = _unitsDatabase->Get(UnitId(squadMember.CharacterId()));
    IUnit* player = _unitFactory->SpawnPlayer(*preset, position, rotation, squadMember.HealthNormalized().Value());
    _npcTargetsStorage->Add(player);
    if (IUnitInventory* inventory = player->UnitInventory()) _unitInventoryService->EquipInventory(*inventory);
}

void PlayerFactory::SpawnPlayer(IHeroSquadMember* squadMember) {
    Vector3 position{0};
    if (_playerProvider->IsPlayerExist()) {
        position = Player()->Body()->Position();
        DestroyPlayer(true);
    }
    SpawnAt(*squadMember, position, {1, 0, 0, 0});
    Player()->State()->Attributes()->TryApply(
        std::array{UnitAttributesUtility::Initialization, UnitAttributesUtility::JustSpawned});
}

void PlayerFactory::DestroyPlayer(bool resetCamera) {
    if (!_playerProvider->IsPlayerExist()) return;
    if (resetCamera) {
        _cameraManager->SetCamera(CameraType::Static);
        _cameraManager->CompleteCurrentBlend();
    }
    IUnit* player = Player();
    _npcTargetsStorage->Remove(player);
    _unitFactory->Return(player);
}

void PlayerFactory::RegeneratePlayer(IHeroSquadMember* squadMember, Vector3 position, Quaternion rotation) {
    constexpr Vector3 Up{0, 1, 0};
    IUnitBody& body = *Player()->Body();
    const Vector3 velocity = body.Velocity();
    Vector3 effectPosition = position;
    if (!IsSamePlace(body.Up(), Up)) {  // he is in the air, or falling over
        body.SetForward(ProjectOnPlane(body.Forward(), Up));
        rotation = body.Transform()->Rotation();
        effectPosition += Up * (body.Height() / 2);
    }
    DestroyPlayer(false);
    EffectsInvoker::Request(EffectRequest(effectPosition, _heroSquadConfiguration->ChangeEffect()));
    SpawnAt(*squadMember, position, rotation);
    Player()->Body()->SetVelocity(velocity);
}

}  // namespace game
