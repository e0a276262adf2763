/*
 * Declares the link between the state storage and the price model, which spares callers from
 * getting the inventory. Neither is owned, so both must outlive the service.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/money/IPriceService.h"

namespace game {
using namespace engine;

class IGameStateStorage;
class IPriceModel;

class PriceService final : public Implements<IPriceService> {
public:
    PriceService(IGameStateStorage* gameStateStorage, IPriceModel* priceModel);
    PayResponse TryPay(const IPrice& price) override;

private:
    IGameStateStorage& _gameStateStorage;
    IPriceModel& _priceModel;
};

}  // namespace game
