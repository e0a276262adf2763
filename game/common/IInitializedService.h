#pragma once
#include "engine/base/Delegate.h"

namespace game {
using namespace engine;

class IInitializedService {
public:
    virtual ~IInitializedService() = default;
    virtual bool IsInitialized() const = 0;
    virtual void Initialize(Delegate<void(bool)> action) = 0;  // the action is told whether it succeeded
};

}  // namespace game
