/*
 * Turns a loss of health into a cash pickup that the player pays for. Initialize starts a task
 * that waits for the player and subscribes to the health losses; a loss that passes the checks
 * starts DropCash. That task takes the money first and throws the pickup only after the payment
 * succeeded, so a refused payment puts no extra cash into the world.
 */
#include "game/world/loot/PlayerDropService.h"

#include <algorithm>
#include <utility>

#include "engine/loop/Clock.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/IGameFeaturesConfiguration.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Prices.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/money/IPaymentService.h"
#include "game/metagame/money/ResourceFlowEvent.h"
#include "game/metagame/progress/IGlobalActivitiesProvider.h"
#include "game/metagame/services/IGameStateStorage.h"
#include "game/units/IUnit.h"
#include "game/units/body/IUnitBody.h"
#include "game/units/loot/CollectableLoot.h"
#include "game/units/player/IPlayerProvider.h"
#include "game/units/stats/HealthSystem.h"
#include "game/world/loot/ISpawnLootManager.h"

namespace game {

BINDING(PlayerDropService) { builder.BindInterfacesTo<PlayerDropService>(); }

PlayerDropService::PlayerDropService(IPlayerProvider* playerProvider, IPaymentService* paymentService,
                                     IGameStateStorage* gameStateStorage, ISpawnLootManager* spawnLootManager,
                                     IGameFeaturesConfiguration* gameFeaturesConfiguration,
                                     IGlobalActivitiesProvider* activities)
    : _playerProvider(AssertUtils::NotNull(playerProvider, "playerProvider")),
      _paymentService(AssertUtils::NotNull(paymentService, "paymentService")),
      _gameStateStorage(AssertUtils::NotNull(gameStateStorage, "gameStateStorage")),
      _spawnLootManager(AssertUtils::NotNull(spawnLootManager, "spawnLootManager")),
      _gameFeaturesConfiguration(AssertUtils::NotNull(gameFeaturesConfiguration, "gameFeaturesConfiguration")),
      _activities(AssertUtils::NotNull(activities, "activities")) {}

void PlayerDropService::Initialize() {
    if (_gameFeaturesConfiguration.PlayerDropEnabled()) FollowPlayer().Forget();
}

Task<> PlayerDropService::FollowPlayer() {
    const Ref<IUnit> player = co_await _playerProvider.GetPlayerAsync({});
    // Kept in a member, because the subscription has to outlast this task.
    _losses = player->Health()->OnSubtractHealth().Subscribe({this, &PlayerDropService::OnSubtractHealth});
}

/// A car hits several limbs at once, but that only counts as one blow.
void PlayerDropService::OnSubtractHealth(int) {
    // A missing value counts as no challenge, so cash can drop then.
    const bool isInChallenge = _activities.IsChallengeRunning().Value().value_or(false);
    if (isInChallenge || Clock::Time() < _nextDropTime) return;
    // Set before the payment is awaited, so further hits are turned away even while it is still
    // running. After a hit at 12.0, hits before 13.0 drop nothing. The delay also starts when the
    // player turns out to have no cash.
    _nextDropTime = Clock::Time() + DropDelay;
    DropCash().Forget();
}

Task<> PlayerDropService::DropCash() {
    const int cash = Game(_gameStateStorage.Get()).Inventory().Cash().Amount();
    if (cash <= 0) co_return;
    // Of 250 cash 100 is dropped, of 30 all 30. The same object serves as price and as contents,
    // so both amounts agree.
    const auto dropped = std::make_shared<Cash>(std::min(cash, DropCashAmount));
    std::vector<std::shared_ptr<IResource>> price{dropped};
    const PaymentMetaData metaData{"PlayerDrop_placement", {ResourceFlowEvent::PlayerCashDrop, ""}};
    const PayResponse response =
        co_await _paymentService.TryPay(std::make_shared<ResourcePrice>(std::move(price)), metaData);
    // The player may have disappeared during the payment, so this has to be asked after the await
    // and before Player() is used.
    if (response.ResponseState != ResponseState::Success || !_playerProvider.IsPlayerExist()) co_return;
    auto* loot =
        _spawnLootManager.SpawnThrowable<CollectableLoot>(LootKey, _playerProvider.Player()->Body()->Transform());
    // Set up as free, so picking the cash up again costs nothing. Without a pool there is no
    // pickup to set up.
    if (loot) loot->Setup(std::make_shared<ResourceContent>(dropped), true);
}

}  // namespace game
