/*
 * Declares an interface for preparing resources in a task that callers can await.
 */
#pragma once
#include "engine/loop/Task.h"

namespace game {
using namespace engine;

class IWorldResourcesInitializer {
public:
    virtual ~IWorldResourcesInitializer() = default;
    virtual Task<> InitializeResourcesAsync() = 0;
};

}  // namespace game
