#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Type.h"
#include "engine/container/Implements.h"

namespace game {
using namespace engine;

/// An event that can happen in the open city; each kind has its own class.
struct AbstractFreePlayEventConfiguration {
    virtual ~AbstractFreePlayEventConfiguration() = default;

    std::string EventName;  // for statistics

    DESCRIBED(AbstractFreePlayEventConfiguration)
};

class IFreePlayEventsConfiguration {
public:
    virtual ~IFreePlayEventsConfiguration() = default;
    virtual float GetDelayToFirstEvent() const = 0;  // s
    virtual float GetDelayToNextEvent() const = 0;   // s
    virtual std::span<const std::shared_ptr<AbstractFreePlayEventConfiguration>> FreePlayEvents() const = 0;
};
struct FreePlayEventsConfig : IFreePlayEventsConfiguration {
    using Implemented = InterfaceList<IFreePlayEventsConfiguration>;
    float GetDelayToFirstEvent() const override { return delayToFirstEvent; }
    float GetDelayToNextEvent() const override { return delayToNextEvent; }
    std::span<const std::shared_ptr<AbstractFreePlayEventConfiguration>> FreePlayEvents() const override {
        return freePlayEvents;
    }

    float delayToFirstEvent = 0;
    float delayToNextEvent = 0;
    std::vector<std::shared_ptr<AbstractFreePlayEventConfiguration>> freePlayEvents;  // they happen in this order

    DESCRIBED(FreePlayEventsConfig)
};

}  // namespace game
