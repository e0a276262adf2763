#pragma once
#include "engine/container/ServiceKey.h"

namespace game {
using namespace engine;

/// Where the metagame fires its signals.
class ISignalObserver {
public:
    virtual ~ISignalObserver() = default;
    template <class Signal> void Fire(const Signal& signal) { FireAs(KeyOf<Signal>(), &signal); }

protected:
    virtual void FireAs(ServiceKey type, const void* signal) = 0;
};

}  // namespace game
