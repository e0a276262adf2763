/*
 * Declares the chain behind a payment: PaymentService calls the currency service, which calls the
 * resource service. Each link knows the next one only by its interface and answers through a task,
 * so a payment can stay suspended while an ad runs.
 */
#pragma once
#include "engine/container/Implements.h"
#include "game/metagame/money/IPaymentService.h"

namespace game {

class IAdsService;
class IContentService;
class IGameStateStorage;
class IPriceService;
class IResourceFlowMediator;
struct ResourcePrice;

/// Earns the first resource of a price by showing an ad.
class IPaymentResourceEarnService {
public:
    virtual ~IPaymentResourceEarnService() = default;
    // True means that a token was granted and paying is worth another try; it doesn't promise that
    // the price can now be paid.
    virtual Task<bool> TryEarnResource(std::shared_ptr<const ResourcePrice> resourcePrice,
                                       PaymentMetaData paymentMetaData) = 0;
};
class IPaymentCurrencyEarnService {
public:
    virtual ~IPaymentCurrencyEarnService() = default;
    // Accepts any kind of price and answers false for those that are not made of resources.
    virtual Task<bool> TryEarnCurrency(std::shared_ptr<const IPrice> price, PaymentMetaData paymentMetaData) = 0;
};

class PaymentResourceEarnService final : public Implements<IPaymentResourceEarnService> {
public:
    PaymentResourceEarnService(IAdsService* adsService, IContentService* contentService,
                               IGameStateStorage* gameStateStorage)
        : _adsService(adsService), _contentService(contentService), _gameStateStorage(gameStateStorage) {}
    // Parameters are taken by value because a coroutine keeps its own copies, which must last
    // across the wait for the ad.
    Task<bool> TryEarnResource(std::shared_ptr<const ResourcePrice> resourcePrice,
                               PaymentMetaData paymentMetaData) override;

private:
    // Defined in the source file, so it can only be used there.
    template <class Token> void Grant(const PaymentMetaData& paymentMetaData);
    // This and the next method are ordinary functions that return a task. They read the reference
    // before they return, and the callbacks work on copies; code that reads it later would depend
    // on the caller's data still existing.
    Task<bool> EarnWithRewarded(const PaymentMetaData& paymentMetaData);
    Task<bool> EarnWithInterstitial(const PaymentMetaData& paymentMetaData);

    // The ad callbacks use these pointers after the method that showed the ad has returned.
    IAdsService* _adsService;
    IContentService* _contentService;
    IGameStateStorage* _gameStateStorage;
};

class PaymentCurrencyEarnService final : public Implements<IPaymentCurrencyEarnService> {
public:
    explicit PaymentCurrencyEarnService(IPaymentResourceEarnService* paymentResourceEarnService)
        : _paymentResourceEarnService(paymentResourceEarnService) {}
    Task<bool> TryEarnCurrency(std::shared_ptr<const IPrice> price, PaymentMetaData paymentMetaData) override;

private:
    IPaymentResourceEarnService* _paymentResourceEarnService;
};

/// The player pays for everything through this service. The caller saves.
class PaymentService final : public Implements<IPaymentService> {
public:
    PaymentService(IPaymentCurrencyEarnService* paymentCurrencyEarnService, IPriceService* priceService,
                   IResourceFlowMediator* resourceFlowMediator)
        : _paymentCurrencyEarnService(paymentCurrencyEarnService),
          _priceService(priceService),
          _resourceFlowMediator(resourceFlowMediator) {}
    Task<PayResponse> TryPay(std::shared_ptr<const IPrice> price, PaymentMetaData paymentMetaData) override;

private:
    IPaymentCurrencyEarnService* _paymentCurrencyEarnService;
    IPriceService* _priceService;
    IResourceFlowMediator* _resourceFlowMediator;
};

}  // namespace game
