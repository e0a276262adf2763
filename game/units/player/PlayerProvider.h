#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

class IUnitFactory;

class PlayerProvider final : public Implements<IPlayerProvider, IInitializable> {
public:
    explicit PlayerProvider(IUnitFactory* unitFactory);
    void Initialize() override;
    Event<IUnit*>& OnSpawnPlayer() override { return _onSpawnPlayer; }
    IUnit* Player() const override { return _player.Get(); }
    bool IsPlayerExist() const override;
    Task<Ref<IUnit>> GetPlayerAsync(CancellationToken token) override;

private:
    void PlayerSpawned(IUnit* unit);

    IUnitFactory* _unitFactory;
    Event<IUnit*> _onSpawnPlayer;
    Ref<IUnit> _player;
    Subscription _spawns;
};

}  // namespace game
