/*
 * Defines how other code celebrates a finished activity and asks whether that is still going on.
 */
#pragma once
#include <memory>
#include <vector>

#include "engine/loop/Cancellation.h"
#include "engine/loop/Task.h"
#include "game/metagame/core/GameplayActivityType.h"

namespace game {
using namespace engine;

class IContent;

class IMissionCompletePopupPresenter {
public:
    virtual ~IMissionCompletePopupPresenter() = default;
    // The list is taken by value, so the task still owns it after it suspends.
    virtual Task<> Show(GameplayActivityType type, std::vector<std::shared_ptr<IContent>> rewards,
                        CancellationToken token) = 0;
    virtual bool IsShowing() const = 0;
};

}  // namespace game
