#include "game/ui/popups/moveResource/IncomeView.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Math.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Waits.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

namespace game {

DESCRIBE(IncomeView, _text, _showCashView, _hideCashView, _delayBeforeCollection)

void IncomeView::PlayCashAnimation(int cash, Delegate<void()> onComplete, Delegate<void(int)> moveResource) {
    _totalCashAmount += cash;
    _onComplete = std::move(onComplete);
    _moveResource = std::move(moveResource);
    _last = StartRoutine(PlayIncome(cash));
}

Routine IncomeView::PlayIncome(int cash) {
    while (!_canChangeMoney) co_await NextFrame{};
    _tryAddCash = true;
    _cashAmount += cash;
    if (!_isCounting) co_await Count();
}

Routine IncomeView::Count() {
    _isCounting = true;
    Play(_showCashView);
    co_await ShowText();
    _canChangeMoney = false;
    _playCollectEffect();
    Play(_hideCashView);
    while (Clips().IsPlaying()) co_await NextFrame{};
    _totalCashAmount -= _cashAmount;
    Complete(_cashAmount);
}

Routine IncomeView::ShowText() {
    constexpr float CountingTime = 1;  // s
    _text->SetText(std::string_view("+0"));
    int current = 0;
    while (_tryAddCash) {
        const int start = current, increase = _cashAmount - current;
        _tryAddCash = false;
        for (float elapsed = 0; elapsed < CountingTime; co_await NextFrame{}) {
            elapsed += Clock::Delta();
            current = start + Truncate(elapsed * static_cast<float>(increase));
            _text->SetNumber("+", current);
        }
        _text->SetNumber("+", _cashAmount);
        for (float elapsed = 0; elapsed < _delayBeforeCollection && !_tryAddCash; co_await NextFrame{}) {
            elapsed += Clock::Delta();
        }
    }
}

ClipPlayer& IncomeView::Clips() const { return *Object().GetOrAdd<ClipPlayer>(); }
void IncomeView::Play(const std::string& clip) {
    Clips().SetClip(&AnimationClip::Get(clip));
    Clips().Rewind();
    Clips().Play();
}

void IncomeView::Complete(int amount) {
    _moveResource(amount);
    if (_totalCashAmount == 0 || !_isVisible) _onComplete();
    _cashAmount = 0;
    _canChangeMoney = true;
    _isCounting = false;
}

void IncomeView::SetIsVisible(bool isVisible) {
    if (isVisible == _isVisible) return;
    _isVisible = isVisible;
    if (!isVisible) {
        Complete(_totalCashAmount);
        _totalCashAmount = 0;
        StopRoutines();
    }
    Object().SetActive(isVisible);
    Clips().Rewind();
    Clips().Sample();
    Clips().Stop();
}

}  // namespace game
