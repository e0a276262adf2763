/*
 * Declares the asynchronous way to pay a price, together with the data that accompanies it.
 */
#pragma once
#include <memory>
#include <string>

#include "engine/loop/Task.h"
#include "game/metagame/money/PayResponse.h"
#include "game/metagame/money/ResourceTransactionData.h"

namespace game {
using namespace engine;

class IPrice;

struct PaymentMetaData {
    std::string AdPlacement;  // of the ad that earns the missing amount
    ResourceTransactionData TransactionData;
};

class IPaymentService {
public:
    virtual ~IPaymentService() = default;
    // The price is shared and the data is copied, so both last while the payment waits.
    virtual Task<PayResponse> TryPay(std::shared_ptr<const IPrice> price, PaymentMetaData paymentMetaData) = 0;
};

}  // namespace game
