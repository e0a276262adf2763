#pragma once
#include "engine/container/Implements.h"
#include "game/ui/services/ICountdownPopupService.h"

namespace game {

struct IWindowProvider;

/// Counts in real time. It returns after the last number, while the final word is still shown.
class CountdownPopupService final : public Implements<ICountdownPopupService> {
public:
    explicit CountdownPopupService(IWindowProvider* windowProvider) : _windowProvider(windowProvider) {}
    Task<> CountdownAsync(int seconds, CountdownMessageConfig config, CancellationToken cancellationToken) override;

private:
    IWindowProvider* _windowProvider;
};

}  // namespace game
