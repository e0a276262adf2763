#pragma once

namespace game {

class IContent;
class IPrice;
struct ResourceTransactionData;

/// Tells the statistics what the player pays and gets.
class IResourceFlowMediator {
public:
    virtual ~IResourceFlowMediator() = default;
    virtual void RecordPayment(const IPrice& price, const ResourceTransactionData& data) = 0;
    virtual void RecordReceipt(const IContent& content, const ResourceTransactionData& data) = 0;
};

}  // namespace game
