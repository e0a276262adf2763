/*
 * Declares the class that turns payments and receipts into cash reports, with a converter for
 * each.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/money/ContentConverter.h"
#include "game/metagame/money/IResourceFlowMediator.h"
#include "game/metagame/money/PriceConverter.h"

namespace game {
using namespace engine;

class IGameEventTrackSystem;

class ResourceFlowMediator final : public Implements<IResourceFlowMediator> {
public:
    explicit ResourceFlowMediator(IGameEventTrackSystem* gameEventTrackSystem)
        : _gameEventTrackSystem(*gameEventTrackSystem) {}
    void RecordPayment(const IPrice& price, const ResourceTransactionData& data) override;
    void RecordReceipt(const IContent& content, const ResourceTransactionData& data) override;

private:
    // Not owned: the pointer given to the constructor must not be null, and its object must
    // outlive this one.
    IGameEventTrackSystem& _gameEventTrackSystem;
    PriceConverter _priceConverter;
    ContentConverter _contentConverter;
};

}  // namespace game
