#pragma once
#include "engine/base/Type.h"

namespace game {
using namespace engine;

/// Where free memory is measured.
enum class RAMLocation { Device = 0, ManagedHeap = 1, PlatformHeap = 2, Engine = 3 };
DESCRIBE_ENUM(RAMLocation, Device, ManagedHeap, PlatformHeap, Engine)

}  // namespace game
