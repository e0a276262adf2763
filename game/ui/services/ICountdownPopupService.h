#pragma once
#include <string>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/ui/popups/countdown/CountdownPopupViewModel.h"

namespace game {
using namespace engine;

struct CountdownMessageConfig {
    bool IsStart = false;      // of something; else of its end
    std::string FinalMessage;  // a term, after the last number
    game::CountdownType CountdownType = game::CountdownType::Default;
};
class ICountdownPopupService {
public:
    virtual ~ICountdownPopupService() = default;
    virtual Task<> CountdownAsync(int seconds, CountdownMessageConfig config, CancellationToken cancellationToken) = 0;
};

}  // namespace game
