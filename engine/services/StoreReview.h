#pragma once
#include "engine/loop/Task.h"
#include "engine/services/OutsideService.h"

namespace engine {

/// Asks the player to judge the game in the store where he got it.
class StoreReview : public OutsideService<StoreReview> {
public:
    virtual Task<> Request() = 0;  // fails when the store doesn't want it now
    virtual void Launch() = 0;     // after a request that went well

    static Owned<StoreReview> MakeEveryday();
};

}  // namespace engine
