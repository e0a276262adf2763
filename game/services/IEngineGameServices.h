#pragma once
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IEngineGameServices {
public:
    virtual ~IEngineGameServices() = default;
    virtual Task<> Initialize() = 0;  // never fails: the game runs without them
};

}  // namespace game
