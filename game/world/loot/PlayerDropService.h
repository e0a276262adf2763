#pragma once
#include "engine/base/Subscription.h"
#include "engine/container/EntryPoints.h"
#include "engine/container/Implements.h"
#include "engine/loop/Task.h"
#include "game/common/INeedInitialize.h"

namespace game {
using namespace engine;

class IGameFeaturesConfiguration;
class IGameStateStorage;
class IGlobalActivitiesProvider;
class IPaymentService;
class IPlayerProvider;
class ISpawnLootManager;

/// A player who is hurt drops some cash, and can pick it up again. Challenges are exempt: their places disappear
/// afterwards, along with the cash.
class PlayerDropService final : public Implements<INeedInitialize> {
public:
    static constexpr int DropCashAmount = 100;  // per hit, at most
    static constexpr float DropDelay = 1;       // s during which further hits cost nothing
    static constexpr const char* LootKey = "CollectablePlayerCash";

    PlayerDropService(IPlayerProvider* playerProvider, IPaymentService* paymentService,
                      IGameStateStorage* gameStateStorage, ISpawnLootManager* spawnLootManager,
                      IGameFeaturesConfiguration* gameFeaturesConfiguration, IGlobalActivitiesProvider* activities);
    void Initialize() override;

private:
    Task<> FollowPlayer();
    void OnSubtractHealth(int amount);
    Task<> DropCash();

    IPlayerProvider& _playerProvider;
    IPaymentService& _paymentService;
    IGameStateStorage& _gameStateStorage;
    ISpawnLootManager& _spawnLootManager;
    IGameFeaturesConfiguration& _gameFeaturesConfiguration;
    IGlobalActivitiesProvider& _activities;
    Subscription _losses;     // of health
    float _nextDropTime = 0;  // game time, s
};

}  // namespace game
