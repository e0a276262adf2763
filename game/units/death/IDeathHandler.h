#pragma once
#include <string_view>

#include "engine/base/Event.h"

namespace game {
using namespace engine;

class IUnit;

class IDeathHandler {
public:
    virtual ~IDeathHandler() = default;
    virtual Event<>& OnDead() = 0;                 // a death starts
    virtual Event<IUnit*>& OnDeathFinished() = 0;  // it is over, including everything shown
    virtual Event<>& OnRevive() = 0;
    virtual void StopDeathRequest() = 0;
    virtual void RequestDeath(std::string_view reason) = 0;
    virtual void Revive(bool immediately) = 0;
    virtual void Death(std::string_view reason) = 0;
};

}  // namespace game
