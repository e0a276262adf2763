/*
 * Stands in for the player lookup with one unit the test assigns to Unit; assigning it raises no
 * event, so Spawned fires only when raised explicitly.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/units/player/IPlayerProvider.h"

namespace game {

struct OnePlayer final : Implements<IPlayerProvider> {
    Event<IUnit*>& OnSpawnPlayer() override { return Spawned; }
    IUnit* Player() const override { return Unit; }
    bool IsPlayerExist() const override { return Unit != nullptr; }
    Task<Ref<IUnit>> GetPlayerAsync(CancellationToken) override { co_return Unit; }
    Event<IUnit*> Spawned;
    IUnit* Unit = nullptr;
};

}  // namespace game
