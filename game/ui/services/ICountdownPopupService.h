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

    static CountdownMessageConfig Go(game::CountdownType type = game::CountdownType::Default) {
        return {.IsStart = true, .FinalMessage = "Countdown/Go", .CountdownType = type};
    }
    static CountdownMessageConfig Over() { return {.IsStart = false, .FinalMessage = "Countdown/Over"}; }
};
class ICountdownPopupService {
public:
    virtual ~ICountdownPopupService() = default;
    virtual Task<> CountdownAsync(int seconds, CountdownMessageConfig config, CancellationToken cancellationToken) = 0;
};

}  // namespace game
