/*
 * Keeps shown copies of the two cash totals that follow the real ones down at once but up only on
 * request. Initialize subscribes to the real totals and then copies them. Rises come in through
 * the add methods or the animation, and Reset copies the real totals again.
 */
#include "game/metagame/money/CashViewDecorator.h"

#include <algorithm>

#include "engine/loop/Waits.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/Resources.h"
#include "game/metagame/money/ICashViewService.h"

namespace game {

BINDING(CashViewDecorator) { builder.BindInterfacesTo<CashViewDecorator>(); }

CashViewDecorator::CashViewDecorator(ICashViewService* cashViewService)
    : _cashViewService(AssertUtils::NotNull(cashViewService, "cashViewService")) {}

void CashViewDecorator::Initialize() {
    const auto follow = [this](IReadOnlyReactiveProperty<int>& real, ReactiveProperty<int>& shown) {
        // Only lowers: with 100 shown, a real 80 is shown at once, while a real 150 has to wait.
        const auto onLess = [&shown](const int& value) {
            if (value < shown.Value()) shown.SetValue(value);
        };
        _listeners.push_back(real.Subscribe({this, onLess}));
    };
    follow(_cashViewService.Cash(), _cash);
    follow(_cashViewService.SafeCash(), _safeCash);
    Reset();
}

void CashViewDecorator::Reset() {
    _cash.SetValue(_cashViewService.Cash().Value());
    _safeCash.SetValue(_cashViewService.SafeCash().Value());
}

void CashViewDecorator::AddResource(const IContent& resourceContent) {
    auto* content = dynamic_cast<const ResourceContent*>(&resourceContent);
    if (!content) return;
    if (auto* cash = dynamic_cast<const game::Cash*>(content->Resource.get())) AddCash(cash->Amount());
    if (auto* safeCash = dynamic_cast<const game::SafeCash*>(content->Resource.get())) AddSafeCash(safeCash->Amount());
}

Task<> CashViewDecorator::PlayCashAnimationAsync(int cashAmount, float duration, CancellationToken token) {
    constexpr int Steps = 8;
    constexpr float Counting = 0.4f;  // share of the time; the rest leaves the total on show
    // With nothing to count up, the call still lasts the full duration.
    if (cashAmount <= 0) {
        co_await Quiet(Seconds{duration, token});
        co_return;
    }
    // Rounds up so that at most 8 steps are needed: 20 gives steps of 3, six of them and a last
    // one of 2.
    const int step = (cashAmount + Steps - 1) / Steps;
    for (int rest = cashAmount; rest > 0; rest -= step) {
        co_await Quiet(RealSeconds{duration * Counting / Steps, token});
        // A reset may have added it in the meantime.
        const int missing = std::max(_cashViewService.Cash().Value() - _cash.Value(), 0);
        // The rest trims the last step, and the missing amount keeps the shown total from passing
        // the real one.
        AddCash(std::min({step, rest, missing}));
    }
    co_await Quiet(Seconds{duration * (1 - Counting), token});
}

}  // namespace game
