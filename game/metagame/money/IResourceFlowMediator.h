#pragma once

namespace game {

class IContent;
class IPrice;
struct ResourceTransactionData;

/// Reports the player's payments and income to the statistics.
class IResourceFlowMediator {
public:
    virtual ~IResourceFlowMediator() = default;
    virtual void RecordPayment(const IPrice& price, const ResourceTransactionData& data) = 0;
    virtual void RecordReceipt(const IContent& content, const ResourceTransactionData& data) = 0;
};

}  // namespace game
