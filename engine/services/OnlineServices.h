#pragma once
#include "engine/loop/Task.h"
#include "engine/services/OutsideService.h"

namespace engine {

/// The accounts and storage that the engine's maker runs for games.
class OnlineServices : public OutsideService<OnlineServices> {
public:
    virtual Task<> Initialize() = 0;  // fails without a connection

    static Owned<OnlineServices> MakeEveryday();
};

}  // namespace engine
