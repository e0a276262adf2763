#pragma once
#include "engine/container/Implements.h"
#include "game/units/player/IPlayerFactory.h"

namespace game {

class ICameraManager;
class IHeroSquadConfiguration;
class INpcTargetsStorage;
class IPlayerProvider;
class IUnit;
class IUnitFactory;
class IUnitInventoryService;
class IUnitsDatabase;

/// Spawns the player's hero, replaces him and removes him.
class PlayerFactory final : public Implements<IPlayerFactory> {
public:
    PlayerFactory(IUnitFactory* unitFactory, IPlayerProvider* playerProvider, IUnitsDatabase* unitsDatabase,
                  IHeroSquadConfiguration* heroSquadConfiguration, INpcTargetsStorage* npcTargetsStorage,
                  IUnitInventoryService* unitInventoryService, ICameraManager* cameraManager);
    void SpawnPlayer(IHeroSquadMember* squadMember) override;
    void RegeneratePlayer(IHeroSquadMember* squadMember, Vector3 position, Quaternion rotation) override;
    void DestroyPlayer(bool resetCamera) override;

    IUnit* Player() const;

private:
    void SpawnAt(IHeroSquadMember& squadMember, Vector3 position, Quaternion rotation);

    IUnitFactory* _unitFactory;
    IPlayerProvider* _playerProvider;
    IUnitsDatabase* _unitsDatabase;
    IHeroSquadConfiguration* _heroSquadConfiguration;
    INpcTargetsStorage* _npcTargetsStorage;
    IUnitInventoryService* _unitInventoryService;
    ICameraManager* _cameraManager;
};

}  // namespace game
