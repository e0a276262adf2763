#pragma once
#include "engine/loop/Task.h"
#include "engine/services/OutsideService.h"

namespace engine {

/// Asks the player to rate the game in the store he got it from.
class StoreReview : public OutsideService<StoreReview> {
public:
    virtual Task<> Request() = 0;  // fails if the store doesn't want it now
    virtual void Launch() = 0;     // after a successful request

    static Owned<StoreReview> MakeEveryday();
};

}  // namespace engine
