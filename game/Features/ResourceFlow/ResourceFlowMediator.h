#pragma once
#include "engine/container/Implements.h"
#include "game/Features/ResourceFlow/ContentConverter.h"
#include "game/Features/ResourceFlow/IResourceFlowMediator.h"
#include "game/Features/ResourceFlow/PriceConverter.h"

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
    IGameEventTrackSystem& _gameEventTrackSystem;
    PriceConverter _priceConverter;
    ContentConverter _contentConverter;
};

}  // namespace game
