#pragma once
#include <string>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/ui/popups/countdown/CountdownPopupViewModel.h"

namespace game {
using namespace engine;

struct CountdownMessageConfig {
    bool IsStart = false;      // counts down to a start; false: to an end
    std::string FinalMessage;  // a term, shown after the last number
    game::CountdownType CountdownType = game::CountdownType::Default;

    static CountdownMessageConfig Over() { return {.IsStart = false, .FinalMessage = "Countdown/Over"}; }
};
class ICountdownPopupService {
public:
    virtual ~ICountdownPopupService() = default;
    virtual Task<> CountdownAsync(int seconds, CountdownMessageConfig config, CancellationToken cancellationToken) = 0;
    Task<> CountToGoAsync(int seconds, CancellationToken token, CountdownType type = CountdownType::Default) {
        return CountdownAsync(seconds, {.IsStart = true, .FinalMessage = "Countdown/Go", .CountdownType = type}, token);
    }
};

}  // namespace game
