#pragma once
#include <string>

#include "engine/container/ServiceKey.h"

namespace game {
using namespace engine;

/// A type's name without its namespaces, for messages: "UnitDeathSignal".
inline std::string ShortNameOf(ServiceKey type) {
    const std::string name = NameOf(type);
    return name.substr(name.rfind(':') + 1);
}

}  // namespace game
