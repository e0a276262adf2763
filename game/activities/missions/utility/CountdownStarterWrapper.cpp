#include "game/activities/missions/utility/CountdownStarterWrapper.h"

#include <utility>

#include "game/common/AssertUtils.h"

namespace game {

CountdownStarterWrapper::CountdownStarterWrapper(ICountdownPopupService* popupService, float duration,
                                                 CountdownMessageConfig countdownMessageConfig,
                                                 int countdownOnFinishDelay)
    : _popupService(AssertUtils::NotNull(popupService, "popupService")),
      _duration(duration),
      _countdownMessageConfig(std::move(countdownMessageConfig)),
      _countdownOnFinishDelay(countdownOnFinishDelay) {}

void CountdownStarterWrapper::TryStart(float progress) {
    // The popup takes a second to appear.
    if (!_isReverseCountdownStarted && _duration * progress <= static_cast<float>(_countdownOnFinishDelay + 1)) Begin();
}

std::optional<Seconds> CountdownStarterWrapper::Start() {
    if (_isReverseCountdownStarted) return std::nullopt;
    Begin();
    return Seconds{static_cast<float>(_countdownOnFinishDelay)};
}

void CountdownStarterWrapper::Begin() {
    _isReverseCountdownStarted = true;
    _popupService.CountdownAsync(_countdownOnFinishDelay, _countdownMessageConfig, _tokenSource.Token()).Forget();
}

void CountdownStarterWrapper::Interrupt() {
    if (_isReverseCountdownStarted) _tokenSource.Cancel();
}

}  // namespace game
