#pragma once
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IEngineGameServices {
public:
    virtual ~IEngineGameServices() = default;
    virtual Task<> Initialize() = 0;  // never fails: the game goes on without them
};

}  // namespace game
