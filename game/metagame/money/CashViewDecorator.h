/*
 * Declares the shown counterpart of the real cash totals. It reads the real ones from
 * ICashViewService and never writes to them, so all changes made here concern the display only.
 */
#pragma once
#include <vector>

#include "engine/base/Subscription.h"
#include "engine/container/Implements.h"
#include "game/metagame/money/ICashViewDecorator.h"

namespace game {

class ICashViewService;

/// Spent money disappears at once; earned money only appears when an animation brings it in.
class CashViewDecorator final : public Implements<ICashViewDecorator> {
public:
    explicit CashViewDecorator(ICashViewService* cashViewService);
    void Initialize() override;
    void Dispose() override { _listeners.clear(); }

    IReadOnlyReactiveProperty<int>& Cash() override { return _cash; }
    IReadOnlyReactiveProperty<int>& SafeCash() override { return _safeCash; }
    // Adds without comparing with the real total; only PlayCashAnimationAsync applies that limit.
    void AddCash(int amount) override { _cash.SetValue(_cash.Value() + amount); }
    void AddSafeCash(int amount) override { _safeCash.SetValue(_safeCash.Value() + amount); }
    void AddResource(const IContent& resourceContent) override;
    void Reset() override;
    Task<> PlayCashAnimationAsync(int cashAmount, float duration, CancellationToken token) override;

private:
    ICashViewService& _cashViewService;
    ReactiveProperty<int> _cash, _safeCash;
    // Filled by Initialize. The callbacks hold references to the two properties above, so they
    // depend on this object staying in place.
    std::vector<Subscription> _listeners;
};

}  // namespace game
